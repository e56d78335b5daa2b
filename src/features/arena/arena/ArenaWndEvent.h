#pragma once

// Events that the arena's windows listen to.
namespace VurHotfixRunTime::ArenaWndEvent {

struct ArenaSelfInfoEvent {};    // the player's whole state in the arena was received
struct ArenaCountEvent {};       // the number of fights left, or for sale, has changed
struct ArenaReportEvent {};      // the list of the player's last fights was received
struct ArenaDisplaySetEvent {};  // the player has changed who fights for him
struct ArenaChangeEvent {};      // the server has sent new opponents to challenge
struct ArenaRankingEvent {};
struct ArenaSettleEvent {};  // the result of the player's fight was received; the fight may still be playing

}  // namespace VurHotfixRunTime::ArenaWndEvent
