#pragma once
#include "standard.h"

namespace Msg {
struct L2C_TeamJudgeGetFriend;
struct L2C_TeamJudgeInfoUpdate;
}  // namespace Msg

// What happens around teams.
namespace VurHotfixRunTime::TeamWndEvent {

struct AllTeamInfoEvent {};  // another list of open teams
// Something in the room is different; the controller knows it already.
struct TeamInfoUpdateEvent {
    std::shared_ptr<const Msg::L2C_TeamJudgeInfoUpdate> cmd;
};
struct TeamStateChangeEvent {};  // the room is public or private now
struct TeamJudgeGetFriendEvent {
    std::shared_ptr<const Msg::L2C_TeamJudgeGetFriend> cmd;
};
struct QuickMatchEvent {};
struct CancelQuickMatchEvent {};

}  // namespace VurHotfixRunTime::TeamWndEvent
