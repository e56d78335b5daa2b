#pragma once
#include "standard.h"

namespace Msg {
struct L2C_NoticeClearMonsterReward;
struct L2C_NoticeClearupMapObjResult;
struct L2C_NoticeEnterRoad;
struct L2C_NoticeEnterRoom;
struct L2C_NoticeMove;
struct L2C_NoticeTrapResult;
struct L2C_NoticeTriggerMapObj;
struct L2C_NoticeUpdateMembers;
}  // namespace Msg

// What the server says about a dungeon run.
namespace VurHotfixRunTime::PveBattleCtrlEvents {

// Every member of the team is ready.
struct SrvNoticeGameStartEvent {};
struct SrvNotifyUpdateMemberEvent {
    std::shared_ptr<Msg::L2C_NoticeUpdateMembers> Data;
};
struct SrvNoticeMoveEvent {
    std::shared_ptr<Msg::L2C_NoticeMove> Data;
};
struct L2C_EnterRoomResultEvent {
    uint32_t Result;  // 0: the door is open
};
struct PopupMapEvent {};  // where to next?
struct SrvNoticeEnterRoadEvent {
    std::shared_ptr<Msg::L2C_NoticeEnterRoad> Data;
};
struct SrvNoticeEnterRoomEvent {
    std::shared_ptr<Msg::L2C_NoticeEnterRoom> Data;
};
struct SrvNoticeTriggerMapObjEvent {
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> Data;
};
struct SrvNoticeClearupMapObjEvent {
    std::shared_ptr<Msg::L2C_NoticeClearupMapObjResult> Data;
};
struct SrvNoticeClearMonsterRewardEvent {
    std::shared_ptr<Msg::L2C_NoticeClearMonsterReward> Data;
};
struct SrvNoticeTrapResultEvent {
    std::shared_ptr<Msg::L2C_NoticeTrapResult> Data;
};

}  // namespace VurHotfixRunTime::PveBattleCtrlEvents
