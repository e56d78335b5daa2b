#pragma once

// Events of the elite bosses.
namespace VurHotfixRunTime::EliteBossEvent {

struct EliteBossInfoUpdateEvent {};  // all slots and the fights left were received
struct EliteBossCallEvent {};        // a called boss has come

}  // namespace VurHotfixRunTime::EliteBossEvent
