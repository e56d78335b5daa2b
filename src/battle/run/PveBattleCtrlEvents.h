#pragma once
#include "standard.h"

namespace Msg {
struct L2C_ApplyLeader;
struct L2C_NoticeAttrTestChooseResult;
struct L2C_NoticeAttrTestResult;
struct L2C_NoticeAttrTestReward;
struct L2C_NoticeChooseResult;
struct L2C_NoticeClearMonsterReward;
struct L2C_NoticeClearupMapObjResult;
struct L2C_NoticeEnterRoad;
struct L2C_NoticeEnterRoom;
struct L2C_NoticeInstanceInfo;
struct L2C_NoticeMove;
struct L2C_NoticeMoveBufferReport;
struct L2C_NoticeNextSceneInfo;
struct L2C_NoticePveInstanceEndFight;
struct L2C_NoticeSettleInfo;
struct L2C_NoticeTrapResult;
struct L2C_NoticeTriggerMapObj;
struct L2C_NoticeUpdateMembers;
struct L2C_PveUseItemNotify;
struct L2C_ReplyLeader;
}  // namespace Msg

// Events that pass on the server's notices about a dungeon run. Slow handlers hold the command (BattleQueue).
namespace VurHotfixRunTime::PveBattleCtrlEvents {

// Every member of the team is ready.
struct SrvNoticeGameStartEvent {};
struct SrvNotifyUpdateMemberEvent {
    std::shared_ptr<Msg::L2C_NoticeUpdateMembers> Data;
};
// The run's aim has made progress, or there are fewer camps left.
struct SrvNotifyUpdateInstanceInfoEvent {
    std::shared_ptr<Msg::L2C_NoticeInstanceInfo> Data;
};

// ---- The party's way through the dungeon
struct SrvNoticeMoveEvent {
    std::shared_ptr<Msg::L2C_NoticeMove> Data;
};
struct L2C_EnterRoomResultEvent {
    uint32_t Result;  // 0: the door is open
};
struct PopupMapEvent {};  // the party nears a way out: opens the map
struct SrvNoticeEnterRoadEvent {
    std::shared_ptr<Msg::L2C_NoticeEnterRoad> Data;
};
struct SrvNoticeEnterRoomEvent {
    std::shared_ptr<Msg::L2C_NoticeEnterRoom> Data;
};
// The run continues in another dungeon.
struct SrvNotifyEnterNxInstanceEvent {
    std::shared_ptr<Msg::L2C_NoticeNextSceneInfo> Data;
};
// The party's states change while it walks, or because somebody used an item.
struct SrvNotifyMoveBuffEvent {
    std::shared_ptr<Msg::L2C_NoticeMoveBufferReport> Data;
};
struct SrvNotifyUseItemEvent {
    std::shared_ptr<Msg::L2C_PveUseItemNotify> Data;
};

// ---- The map of the whole floor
struct L2C_NotifyOpenMapEvent {};  // the whole map can be seen
struct L2C_OpenMapEvent {};

// ---- Map objects
struct SrvNoticeTriggerMapObjEvent {
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> Data;
};
struct RspClearupMapObjEvent {};
// The server has refused to let the party touch or clear a map object, or the client could not ask, as in a fight.
struct MapObjRefusedEvent {};
struct SrvNoticeClearupMapObjEvent {
    std::shared_ptr<Msg::L2C_NoticeClearupMapObjResult> Data;
};
struct SrvNoticeClearMonsterRewardEvent {
    std::shared_ptr<Msg::L2C_NoticeClearMonsterReward> Data;
};
struct SrvNoticeTrapResultEvent {
    std::shared_ptr<Msg::L2C_NoticeTrapResult> Data;
};
struct SrvNoticeChooseResultEvent {
    std::shared_ptr<Msg::L2C_NoticeChooseResult> Data;
};
struct SrvNoticeAttrTestChooseResultEvent {
    std::shared_ptr<Msg::L2C_NoticeAttrTestChooseResult> Data;
};
struct SrvNoticeAttrTestResultEvent {
    std::shared_ptr<Msg::L2C_NoticeAttrTestResult> Data;
};
struct SrvNoticeAttrTestRewardEvent {
    std::shared_ptr<Msg::L2C_NoticeAttrTestReward> Data;
};
// Tells which powers the party has now, as ids of BuffBase.
struct BuffIdEvents {
    std::vector<int> BuffIDs;
};

// ---- A change of the team's leader
struct L2C_ApplyLeaderEvent {
    std::shared_ptr<Msg::L2C_ApplyLeader> Data;
};
struct L2C_ReplyLeaderEvent {
    std::shared_ptr<Msg::L2C_ReplyLeader> Data;
};

// ---- The end of the run
struct SrvNoticeBattleEndEvent {
    std::shared_ptr<Msg::L2C_NoticePveInstanceEndFight> Data;
};
struct SrvNotifySettleInfoEvent {
    std::shared_ptr<Msg::L2C_NoticeSettleInfo> Data;
};
struct SettledEvent {};  // the run is settled, also in a mystery realm

}  // namespace VurHotfixRunTime::PveBattleCtrlEvents
