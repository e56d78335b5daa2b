#pragma once
#include "battle/dungeon/camp/PVECampBuilder.h"
#include "battle/dungeon/map/PartyWalk.h"
#include "battle/dungeon/objects/MapObjects.h"
#include "battle/dungeon/objects/WalkingBuffs.h"
#include "battle/fight/FightingBuilder.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "battle/run/Hosting.h"
#include "framework/events/EventListener.h"
#include "world/builders/GameBuilderBase.h"
#include "world/builders/PreLoader.h"
#include "world/effects/EffectPlayer.h"
#include "world/units/UnitGroup.h"

namespace Msg {
struct L2C_NoticeNextSceneInfo;
struct PveCampData;
struct PveUnitDetailPos;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNotifyEnterNxInstanceEvent;
struct SrvNotifySettleInfoEvent;
struct SrvNotifyUpdateMemberEvent;
}  // namespace PveBattleCtrlEvents
namespace RetinueEvent {
struct RetinueLvUpdateEvent;
}

// Builds and runs the scene of a dungeon run: the party on its way through the map, the objects there, and the fights.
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
    engine::Task<> Begin();
    void Build();
    void Open();
    void PlaceParty(const Msg::PveUnitDetailPos& place);
    void GoOnResting(const Msg::PveCampData& camp);
    void GoOnFighting(const FightState::Units& enemies);
    void TriggerFirstObject() const;
    engine::Task<> Welcome(bool isNew);
    void SetStatus(EStatus status);
    void PointTheWay();
    void OnNoticeStartFight();
    void OnFightFinish();
    void OnSrvNoticeUpadteMembersEvent(const PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent& event);
    engine::Task<> UpdateMembers(std::shared_ptr<Msg::L2C_NoticeUpdateMembers> notice);
    void ReplaceMembers(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& members);
    void OnRetinueLvUpdateEvent(const RetinueEvent::RetinueLvUpdateEvent& event);
    void OnCampStart();
    engine::Task<> Rest();
    void OnCampStop();
    void OnSettle(const PveBattleCtrlEvents::SrvNotifySettleInfoEvent& event);
    void OnNextInstance(const PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent& event);
    engine::Task<> EnterNextInstance(std::shared_ptr<Msg::L2C_NoticeNextSceneInfo> notice);

    EStatus mCurrentStatus = EStatus::Invalid;
    bool mIsSettled = false;  // the run's settlement has begun
    PreLoader mPreLoader;
    UnitGroup mUnitGroup;
    PartyWalk mWalk;
    // Records of members who have joined or changed in a fight, used once that ends.
    std::vector<std::shared_ptr<Msg::BattleUnitData>> mTransUnits;
    CloseupMgr mCloseupMgr;
    EffectPlayer mEffects;
    MapObjects mObjects;
    WalkingBuffs mBuffs;
    PVECampBuilder mCampBuilder;
    FightingBuilder mFightingBuilder{EProcedureType::Pve};
    Hosting mHosting;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
