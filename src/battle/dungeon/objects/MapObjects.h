#pragma once
#include "battle/playback/PVEBuffReporter.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "world/effects/EffectPlayer.h"

namespace Msg {
struct L2C_NoticeClearupMapObjResult;
struct MapObjectData;
struct MapObjResult;
}  // namespace Msg

namespace VurHotfixRunTime {

class PartyWalk;
namespace PveBattleCtrlEvents {
struct SrvNoticeAttrTestRewardEvent;
struct SrvNoticeClearMonsterRewardEvent;
struct SrvNoticeClearupMapObjEvent;
struct SrvNoticeTriggerMapObjEvent;
}  // namespace PveBattleCtrlEvents

// Handles the objects that the party finds: asks what to do with one, plays the action, and shows the results.
class MapObjects final : public VurHotfixFramework::EventListener {
public:
    void Start(PartyWalk& walk, UnitGroup& party, CloseupMgr& closeupMgr);
    void Update(float deltaTime);
    void Release();

    // Lets an object say its words, if it has any, then touches it for the player.
    static void Trigger(const Msg::MapObjectData& object);
    static bool HasWords(const Msg::MapObjectData& object);

private:
    void OnTrigger(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event);
    void OnClearup(const PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent& event);
    void OnMonsterReward(const PveBattleCtrlEvents::SrvNoticeClearMonsterRewardEvent& event);
    void OnTestReward(const PveBattleCtrlEvents::SrvNoticeAttrTestRewardEvent& event);
    void AskLeader(int mapObjID, int text);
    void EndQuestions();
    engine::Task<> Clearup(std::shared_ptr<Msg::L2C_NoticeClearupMapObjResult> notice);
    engine::Task<> PlayClearup(std::shared_ptr<const Msg::L2C_NoticeClearupMapObjResult> notice, int skillFile);
    engine::Task<> ShowItems(std::shared_ptr<Msg::MapObjResult> result);
    engine::Task<> ShowResult(std::shared_ptr<Msg::MapObjResult> result);

    PartyWalk* mWalk = nullptr;
    UnitGroup* mParty = nullptr;
    CloseupMgr* mCloseupMgr = nullptr;
    EffectPlayer mEffects;
    FightReportMgr mClearup;
    PVEBuffReporter mBuffs;
    std::shared_ptr<const void> mWayOn;  // the question whether the party takes an exit
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
