#pragma once
#include "features/followers/RetinueEvent.h"

namespace Msg {
struct L2C_CheckPointMatchNotify;
struct L2C_CheckPointStart;
struct L2C_CheckPointStop;
}  // namespace Msg

// Events of the chapters. One more, FollowTeamChangeEvent, stands in the followers' RetinueEvent.h.
namespace VurHotfixRunTime::ChapterEvent {

struct CheckPointInfoEvent {};  // the list of passed battles was received
// The server has accepted or refused the start of a battle.
struct CheckPointStartEvent {
    std::shared_ptr<const Msg::L2C_CheckPointStart> Data;
};
struct CheckPointStopEvent {  // the server's answer to giving up a battle
    std::shared_ptr<const Msg::L2C_CheckPointStop> Data;
};
struct CheckPointMatchNotifyEvent {
    std::shared_ptr<const Msg::L2C_CheckPointMatchNotify> Data;
};
struct CheckPointMijingRankEvent {};
struct MysteryResetEvent {};
struct SelectChapterEvent {  // a chapter of the map was chosen
    int ChapterID;
};

}  // namespace VurHotfixRunTime::ChapterEvent
