#pragma once

// What the arena's windows follow.
namespace VurHotfixRunTime::ArenaWndEvent {

struct ArenaSelfInfoEvent {};    // all that the server keeps of the player
struct ArenaCountEvent {};       // how often he may still fight, or buy a fight
struct ArenaReportEvent {};      // his last fights are known
struct ArenaDisplaySetEvent {};  // who fights for him
struct ArenaChangeEvent {};      // whom he may challenge
struct ArenaRankingEvent {};
struct ArenaSettleEvent {};  // how his fight ended; it may still be shown

}  // namespace VurHotfixRunTime::ArenaWndEvent
