#pragma once

// What happens to the elite bosses.
namespace VurHotfixRunTime::EliteBossEvent {

struct EliteBossInfoUpdateEvent {};  // all slots, or the fights left
struct EliteBossCallEvent {};        // one has come

}  // namespace VurHotfixRunTime::EliteBossEvent
