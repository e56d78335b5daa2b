#pragma once
#include "framework/Entity.h"
#include "framework/EventListener.h"

namespace VurHotfixRunTime {

class HudFlag;
class Unit;
namespace FightingEvents {
struct ActionMarkerEvent;
struct SkillTargetFlagEvent;
}  // namespace FightingEvents

// Shows a unit's flag as the fight says.
class UnitHudFlagComponent : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner);
    void Update();
    void Dispose() override;
    void DisplayWaiting(bool enable);
    HudFlag* Flag() const { return mHudFlag.get(); }

protected:
    virtual std::shared_ptr<HudFlag> SpawnFlag() const;

private:
    bool IsMeant(int64_t uuid) const;
    void OnActionMarker(const FightingEvents::ActionMarkerEvent& event);
    void OnSkillTargetFlagEvent(const FightingEvents::SkillTargetFlagEvent& event);
    Unit* mOwner = nullptr;
    std::shared_ptr<HudFlag> mHudFlag;
};

// Bosses get these in place of the plain one.
class UnitHudFlagWorldBossComponent final : public UnitHudFlagComponent {
    std::shared_ptr<HudFlag> SpawnFlag() const override;
};
class UnitHudFlagGuildBossComponent final : public UnitHudFlagComponent {
    std::shared_ptr<HudFlag> SpawnFlag() const override;
};

}  // namespace VurHotfixRunTime
