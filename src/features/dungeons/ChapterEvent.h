#pragma once
#include "features/followers/RetinueEvent.h"

namespace Msg {
struct L2C_CheckPointMatchNotify;
struct L2C_CheckPointStart;
struct L2C_CheckPointStop;
}  // namespace Msg

// What happens around the chapters. FollowTeamChangeEvent, another line-up, comes from the followers.
namespace VurHotfixRunTime::ChapterEvent {

struct CheckPointInfoEvent {};  // which battles are passed
// The answers to setting out and giving up; refused ones too.
struct CheckPointStartEvent {
    std::shared_ptr<const Msg::L2C_CheckPointStart> Data;
};
struct CheckPointStopEvent {
    std::shared_ptr<const Msg::L2C_CheckPointStop> Data;
};
struct CheckPointMatchNotifyEvent {
    std::shared_ptr<const Msg::L2C_CheckPointMatchNotify> Data;
};
struct CheckPointMijingRankEvent {};
struct MysteryResetEvent {};
struct SelectChapterEvent {  // on the map
    int ChapterID;
};

}  // namespace VurHotfixRunTime::ChapterEvent
