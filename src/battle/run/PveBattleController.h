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

// The dungeon run under way, as the server has it. Its notices come through the BattleQueue; the scene and the windows
// hear of them by PveBattleCtrlEvents and take those that they need time for.
class PveBattleController final : public VurHotfixFramework::ControllerBase {
public:
    using UnitData = std::shared_ptr<Msg::BattleUnitData>;

    void Init() override;
    void Reset() override;

    // ---- The run
    struct Start {
        int BattleID = 0;  // row of BattleBase
        std::shared_ptr<Msg::MapInfo> Map;
        std::vector<UnitData> Team;
        std::shared_ptr<Msg::TaskInfo> Task;
        int Camps = 0;
        bool IsInRoom = true;
    };
    // False when it has no map or the tables know no such run.
    bool InitPveBattleInfo(Start run);
    int BattleID() const { return mRun.BattleID; }
    const std::shared_ptr<Msg::MapInfo>& MapInfo() const { return mRun.Map; }
    const std::shared_ptr<Msg::TaskInfo>& TaskInfo() const { return mRun.Task; }
    bool IsTaskFinish() const;
    int CampLeftCount() const { return mRun.Camps; }
    bool IsInRoom() const { return mRun.IsInRoom; }  // or on a road
    static bool IsFighting();

    // ---- The team
    const std::vector<UnitData>& UnitDatas() const { return mRun.Team; }  // by its order
    UnitData GetUnitDataByUUID(int64_t uuid) const;
    UnitData OwnerData() const;  // the player's own character
    bool IsLeader() const;
    const std::shared_ptr<Msg::L2C_ApplyLeader>& ApplyLeader() const { return mL2C_ApplyLeader; }  // the last answer
    const std::vector<int>& BuffId() const { return mBuffId; }                                     // to choose from

    // ---- The settlement; none before it came
    const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& SettleInfo() const { return mSettleInfo; }
    const std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo>& MijingSettleInfo() const { return mMijingSettleInfo; }
    bool IsSettled() const { return mSettleInfo || mMijingSettleInfo; }
    bool isContinue = false;  // the player has gone on in the dungeon after it, or is leaving: he is not asked again
    bool isLeaving = false;   // he has asked for it to go home
    bool IsOver() const { return IsSettled() && !isContinue; }
    // A fight begins, and the player sorts his loot already: it is the others' alone.
    bool StaysOutOfFight();
    // If the aim is met: asks for it, once the rewards on the screen were seen.
    void SettleWhenDone();
    // He has seen enough, also of a fight: the settlement without the way back in.
    void SettleAndLeave();

    // ---- What the player asks for. Nothing is sent while it could not be done.
    void ReqPveBattle(int battleID);
    void ReqPveBattleReadied();  // the scene stands: the server may begin
    void C2L_MapisOK();
    void ReqMove(int grid);
    void ReqEnterRoad(int roadID);
    void ReqEnterRoom(int roomID);
    void C2LJumpRoom(int roomID);
    void C2LOpenMap();
    void ReqTriggerMapObj(int mapObjID);
    // The choice is what the player's step decides:
    //   ReqClearupMapObj(id, [&](auto& request) { request.CbuffIndex = 2; });
    void ReqClearupMapObj(int mapObjID, const std::function<void(Msg::C2L_ClearupMapObj&)>& choice = {});
    // The answer to that is due: nothing more goes out about this thing.
    bool IsDeciding(int mapObjID) { return mDecided[mapObjID].IsWaiting(); }
    void ReqUseItem(int slot);  // of the pack
    void C2L_ChooseBuffList();

    void ReqPveFormation(const std::vector<int64_t>& playerIds);
    void C2LApplyLeader();
    void C2LReplyLeader(int reply);
    void C2LSetMode(Msg::SetModeType mode);

    void ReqSettleInfo();
    void ReqBack2Pve();  // from the settlement, to see the rest
    void ReqLeaveTeam();
    void ReqExitInstance();

private:
    struct Replies;
    bool PrepareScene() const;
    void UpdateMembers(const Msg::L2C_NoticeUpdateMembers& notice);
    void SetTask(std::shared_ptr<Msg::TaskInfo> task);
    engine::Task<> SettleAfterRewards();
    void ShowSettlement();
    void Settle();
    void GoOnWithTheOthers();
    void OnEventUpdateOwnerSkillData(const FightingCtrlEvents::UpdateOwnerSkillInfo& event);
    void OnUpdateBattleUnitDataEvent(const FightingEvents::UpdateBattleUnitDataEvent& event);

    Start mRun;
    std::shared_ptr<Msg::L2C_ApplyLeader> mL2C_ApplyLeader;
    std::shared_ptr<Msg::L2C_NoticeSettleInfo> mSettleInfo;
    std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo> mMijingSettleInfo;
    std::vector<int> mBuffId;
    int64_t mModeTime = 0;                       // when the server last changed the mode
    std::map<int, SendOnce> mTouched, mDecided;  // by map object: a second choice would be refused
    SendOnce mSettling;
    TimeManager::Expire isEnterRoom;  // until a room may be asked for again, also after a refusal
    TimeManager::Expire isFinish;     // until the next item may be used
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
