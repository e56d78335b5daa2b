#pragma once
#include "engine/Task.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/TimeManager.h"

namespace Msg {
enum class SetModeType : int32_t;
struct BattleUnitData;
struct C2L_ClearupMapObj;
struct L2C_ApplyLeader;
struct L2C_NoticeMijingSettleInfo;
struct L2C_NoticeSettleInfo;
struct L2C_NoticeUpdateMembers;
struct MapInfo;
struct TaskInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace FightingCtrlEvents {
struct UpdateOwnerSkillInfo;
}
namespace FightingEvents {
struct UpdateBattleUnitDataEvent;
}

// Keeps the state of the current dungeon run and sends its requests. The server's notices come through the BattleQueue;
// the scene and the windows get them as PveBattleCtrlEvents, and hold those that take time to show.
class PveBattleController final : public VurHotfixFramework::ControllerBase {
public:
    using UnitData = std::shared_ptr<Msg::BattleUnitData>;

    void Init() override;
    void Reset() override;

    // ---- The run's map, task and place
    struct Start {
        int BattleID = 0;  // row of BattleBase
        std::shared_ptr<Msg::MapInfo> Map;
        std::vector<UnitData> Team;
        std::shared_ptr<Msg::TaskInfo> Task;
        int Camps = 0;
        bool IsInRoom = true;
    };
    // Begins a run. Returns false when it has no map or the tables don't know it.
    bool InitPveBattleInfo(Start run);
    int BattleID() const { return mRun.BattleID; }
    const std::shared_ptr<Msg::MapInfo>& MapInfo() const { return mRun.Map; }
    const std::shared_ptr<Msg::TaskInfo>& TaskInfo() const { return mRun.Task; }
    bool IsTaskFinish() const;
    int CampLeftCount() const { return mRun.Camps; }
    bool IsInRoom() const { return mRun.IsInRoom; }  // false: on a road
    static bool IsFighting();
    bool HasLeftFight() const { return mHasLeftFight; }  // the server has not yet let him go

    // ---- The run's team
    const std::vector<UnitData>& UnitDatas() const { return mRun.Team; }  // in the order in which the team walks
    UnitData GetUnitDataByUUID(int64_t uuid) const;
    UnitData OwnerData() const;  // the player's own character
    bool IsLeader() const;
    const std::shared_ptr<Msg::L2C_ApplyLeader>& ApplyLeader() const { return mL2C_ApplyLeader; }  // the server's reply
    const std::vector<int>& BuffId() const { return mBuffId; }                                     // ids of team buffs

    // ---- The settlement; null before the server has sent it
    const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& SettleInfo() const { return mSettleInfo; }
    const std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo>& MijingSettleInfo() const { return mMijingSettleInfo; }
    bool IsSettled() const { return mSettleInfo || mMijingSettleInfo; }
    bool isContinue = false;  // the player went on after the settlement, or is leaving: he isn't asked again
    bool isLeaving = false;   // true: the player has settled the run in order to leave it
    bool IsOver() const { return IsSettled() && !isContinue; }
    // Returns true if the player is already sorting his loot: a fight that begins now is only for the other players.
    bool StaysOutOfFight();
    // Asks for the settlement if the aim is met, once the rewards on the screen were seen.
    void SettleWhenDone();
    // Settles the run and ends a fight under way. The player is not asked whether to go back into the run.
    void SettleAndLeave();

    // ---- Requests to the server. Those that need a free party are not sent during a fight.
    void ReqPveBattle(int battleID);
    void ReqPveBattleReadied();  // tells the server that the run's scene is loaded
    void C2L_MapisOK();
    void ReqMove(int grid);
    void ReqEnterRoad(int roadID);
    void ReqEnterRoom(int roomID);
    void C2LJumpRoom(int roomID);
    void C2LOpenMap();
    void ReqTriggerMapObj(int mapObjID);
    // choice writes the player's decision into the request:
    //   ReqClearupMapObj(id, [&](auto& request) { request.CbuffIndex = 2; });
    void ReqClearupMapObj(int mapObjID, const std::function<void(Msg::C2L_ClearupMapObj&)>& choice = {});
    // Returns true while a decision about this object awaits its answer: no other is sent.
    bool IsDeciding(int mapObjID) { return mDecided[mapObjID].IsWaiting(); }
    void ReqUseItem(int slot);  // uses the item in this slot of the pack
    void C2L_ChooseBuffList();

    void ReqPveFormation(const std::vector<int64_t>& playerIds);
    void C2LApplyLeader();
    void C2LReplyLeader(int reply);
    void C2LSetMode(Msg::SetModeType mode);

    void ReqSettleInfo();
    void ReqBack2Pve();   // asks to go from the settlement back into the run
    void ReqLeaveTeam();  // also ends a fight under way
    void ReqExitInstance();

private:
    struct Replies;
    bool PrepareScene() const;
    void UpdateMembers(const Msg::L2C_NoticeUpdateMembers& notice);
    void SetAim(std::shared_ptr<Msg::TaskInfo> task);
    engine::Task<> SettleAfterRewards();
    void ShowSettlement();
    void Settle();
    void GoOnWithTheOthers();
    void LeaveFight();
    void ReturnToFight();
    void OnEventUpdateOwnerSkillData(const FightingCtrlEvents::UpdateOwnerSkillInfo& event);
    void OnUpdateBattleUnitDataEvent(const FightingEvents::UpdateBattleUnitDataEvent& event);

    Start mRun;
    std::shared_ptr<Msg::L2C_ApplyLeader> mL2C_ApplyLeader;
    std::shared_ptr<Msg::L2C_NoticeSettleInfo> mSettleInfo;
    std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo> mMijingSettleInfo;
    std::vector<int> mBuffId;
    bool mHasLeftFight = false;                  // the player has left a fight that may still be under way
    int64_t mModeTime = 0;                       // when the server last changed the mode
    std::map<int, SendOnce> mTouched, mDecided;  // one for each map object: the server refuses a second request
    SendOnce mSettling;
    TimeManager::Expire isEnterRoom;  // ends when a request to enter a room may be sent again, also after a refusal
    TimeManager::Expire isFinish;     // ends when another item may be used
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
