#pragma once
#include "framework/events/EventListener.h"
#include "framework/objects/Entity.h"
#include "world/units/UnitTypes.h"

namespace VurHotfixRunTime {

class HudInfoBase;
class Unit;

// Keeps a unit's name plate. All calls do nothing while the unit has none.
class UnitHudInfoComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner, EHudInfoType type);
    void Update() override;
    void Dispose() override;

    bool Visible() const;
    void SetVisible(bool visible);
    bool IsLeader() const { return mIsLeader; }
    void SetIsLeader(bool isLeader);
    void Link(bool enable);
    void EnablemHpBar(bool enable);
    void AddBuff(int buffType);
    void RemoveBuff(int buffType);
    HudInfoBase* HudInfo() const { return mHudInfo.get(); }

private:
    void OnEventSceneTrans();
    Unit* mOwner = nullptr;
    std::shared_ptr<HudInfoBase> mHudInfo;
    bool mIsLeader = false;
};

}  // namespace VurHotfixRunTime
