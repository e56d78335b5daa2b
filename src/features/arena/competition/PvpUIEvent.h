#pragma once
#include "standard.h"

namespace Msg {
struct L2C_PvpInfo;
struct L2C_PvpSettle;
}  // namespace Msg

// What the competition's windows and its fights follow.
namespace VurHotfixRunTime::PvpUIEvent {

struct PvpUIInfoEvent {};  // the player's segment, whether opponents can be looked for
struct PvpFormationEvent {};
struct PvpRankEvent {};
struct PvpMatchStartEvent {};  // an opponent is looked for
struct PvpMatchCancleEvent {};

// ---- In a duel
struct PvpReadyEvent {};      // both players' scenes stand
struct LoadingCloseEvent {};  // it can be seen
struct PvpInfoEvent {         // who stands on the other side
    std::shared_ptr<const Msg::L2C_PvpInfo> data;
};
struct PvpSettleEvent {
    std::shared_ptr<const Msg::L2C_PvpSettle> Data;
};

}  // namespace VurHotfixRunTime::PvpUIEvent
