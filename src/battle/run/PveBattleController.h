#pragma once
#include "framework/ControllerBase.h"
#include "startup/TimeManager.h"

namespace Msg {
struct BattleUnitData;
struct C2L_ClearupMapObj;
struct L2C_NoticePveBattleInfo;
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

// The dungeon run under way, as the server has it. Its notices come through the BattleQueue; the scene hears of them by
// PveBattleCtrlEvents and takes those that it needs time for.
class PveBattleController final : public VurHotfixFramework::ControllerBase {
public:
    using UnitData = std::shared_ptr<Msg::BattleUnitData>;

    void Init() override;

    int BattleID() const { return mBattleID; }  // row of BattleBase
    const std::shared_ptr<Msg::MapInfo>& MapInfo() const { return mMapInfo; }
    const std::vector<UnitData>& UnitDatas() const { return mUnitDatas; }  // the team, by its order
    UnitData GetUnitDataByUUID(int64_t uuid) const;
    UnitData OwnerData() const;  // the player's own character
    bool IsLeader() const;
    const std::shared_ptr<Msg::TaskInfo>& TaskInfo() const { return mTaskInfo; }
    bool IsTaskFinish() const;
    int CampLeftCount() const { return mCampLeftCount; }
    bool IsInRoom() const { return mIsInRoom; }  // or on a road

    // ---- What the player asks for. Nothing is sent while it could not be done.
    void ReqPveBattleReadied();  // the scene stands: the server may begin
    void ReqMove(int grid);
    void ReqEnterRoad(int roadID);
    void ReqEnterRoom(int roomID);
    void ReqTriggerMapObj(int mapObjID);
    // The choice is what the player's step decides:
    //   ReqClearupMapObj(id, [&](auto& request) { request.CbuffIndex = 2; });
    void ReqClearupMapObj(int mapObjID, const std::function<void(Msg::C2L_ClearupMapObj&)>& choice = {});

private:
    struct Replies;
    void Enter(const Msg::L2C_NoticePveBattleInfo& notice);
    void UpdateMembers(const Msg::L2C_NoticeUpdateMembers& notice);
    void OnEventUpdateOwnerSkillData(const FightingCtrlEvents::UpdateOwnerSkillInfo& event);
    void OnUpdateBattleUnitDataEvent(const FightingEvents::UpdateBattleUnitDataEvent& event);

    int mBattleID = 0, mCampLeftCount = 0;
    std::shared_ptr<Msg::MapInfo> mMapInfo;
    std::vector<UnitData> mUnitDatas;
    std::shared_ptr<Msg::TaskInfo> mTaskInfo;
    bool mIsInRoom = true;
    TimeManager::Expire isEnterRoom;  // while the last request to enter a room is on its way
};

}  // namespace VurHotfixRunTime
