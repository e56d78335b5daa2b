#pragma once
#include "standard.h"

namespace Msg {
struct L2C_PvpInfo;
struct L2C_PvpSettle;
}  // namespace Msg

// Events that the competition's windows and fights listen to.
namespace VurHotfixRunTime::PvpUIEvent {

struct PvpUIInfoEvent {};  // the player's segment was received, and whether the competition is open
struct PvpFormationEvent {};
struct PvpRankEvent {};
struct PvpMatchStartEvent {};  // the search for an opponent has begun
struct PvpMatchCancleEvent {};

// ---- Events of a duel
struct PvpReadyEvent {};      // both players' scenes are loaded
struct LoadingCloseEvent {};  // the duel's scene is ready, so its loading window closes
struct PvpInfoEvent {         // tells who fights on the other side
    std::shared_ptr<const Msg::L2C_PvpInfo> data;
};
struct PvpSettleEvent {
    std::shared_ptr<const Msg::L2C_PvpSettle> Data;
};

}  // namespace VurHotfixRunTime::PvpUIEvent
