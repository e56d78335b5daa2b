#pragma once
#include "framework/objects/Entity.h"
#include "world/hud/HudFlag.h"

namespace VurHotfixRunTime {

class Unit;

// Keeps the flag at a unit's feet: unit->HudFlagComponent()->DisplayHighlight(true).
class UnitHudFlagComponent : public VurHotfixFramework::Component {
public:
    void Awake(Unit* owner);
    void Update() override;
    void Dispose() override;

    void SetVisible(bool visible);  // shows or hides the flag with all its marks, also with marks set later
    void DisplayMarker(bool enable, HudFlag::EMarkType type = HudFlag::EMarkType::Attacker);
    void DisplayHighlight(bool enable);
    void DisplayWaiting(bool enable);
    HudFlag* Flag() const { return mHudFlag.get(); }

protected:
    virtual std::shared_ptr<HudFlag> SpawnFlag() const;

private:
    std::shared_ptr<HudFlag> mHudFlag;
};

// Replaces the plain component on world bosses: its marks are larger.
class UnitHudFlagWorldBossComponent final : public UnitHudFlagComponent {
    std::shared_ptr<HudFlag> SpawnFlag() const override;
};
class UnitHudFlagGuildBossComponent final : public UnitHudFlagComponent {
    std::shared_ptr<HudFlag> SpawnFlag() const override;
};

}  // namespace VurHotfixRunTime
