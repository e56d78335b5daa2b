#pragma once
#include "standard.h"

namespace Msg {
struct L2C_TeamJudgeGetFriend;
struct L2C_TeamJudgeInfoUpdate;
}  // namespace Msg

// Events about the list of open teams, the player's own team, and the search for players.
namespace VurHotfixRunTime::TeamWndEvent {

struct AllTeamInfoEvent {};  // a new list of open teams was received
// The room has changed; TeamController has the change already.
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
