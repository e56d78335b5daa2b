#pragma once
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "battle/run/Hosting.h"
#include "framework/EventListener.h"
#include "world/builders/GameBuilderBase.h"
#include "world/builders/PreLoader.h"
#include "world/dungeon/map/PartyWalk.h"
#include "world/dungeon/objects/MapObjects.h"
#include "world/units/UnitGroup.h"

namespace Msg {
struct PveUnitDetailPos;
}

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNotifySettleInfoEvent;
struct SrvNotifyUpdateMemberEvent;
}  // namespace PveBattleCtrlEvents

// The scene of a dungeon run: the party on its way through the map, what it meets there, and the fights.
class PVEGameBuilder final : public GameBuilderBase, public VurHotfixFramework::EventListener {
public:
    enum class EStatus { Invalid, Normal, Clearup, Buff, Fighting, Camp };

    engine::Task<> PreLoadRes() override;
    void Start();
    void Update(float deltaTime) override;
    void Release() override;

    EStatus CurrentStatus() const { return mCurrentStatus; }
    const UnitGroup& Party() const { return mUnitGroup; }
    const DungeonMap& Map() const { return mWalk.Map(); }

private:
    void PlaceParty(const Msg::PveUnitDetailPos& place);
    void GoOnFighting(const FightState::Units& enemies);
    void SetStatus(EStatus status);
    void OnNoticeStartFight();
    void OnFightFinish();
    void OnSrvNoticeUpadteMembersEvent(const PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent& event);
    void OnSrvNotifySettleInfoEvent(const PveBattleCtrlEvents::SrvNotifySettleInfoEvent& event);
    engine::Task<> UpdateMembers(std::shared_ptr<Msg::L2C_NoticeUpdateMembers> notice);

    EStatus mCurrentStatus = EStatus::Invalid;
    PreLoader mPreLoader;
    UnitGroup mUnitGroup;
    PartyWalk mWalk;
    CloseupMgr mCloseupMgr;
    MapObjects mObjects;
    FightingBuilder mFightingBuilder{EProcedureType::Pve};
    Hosting mHosting;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
