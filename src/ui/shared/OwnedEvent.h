#pragma once

namespace VurHotfixRunTime {

// Fired when what the player owns has changed: bags, counts beside them, or money. Costs, numbers of items and red dots
// listen only to this event; it comes once, however many things changed together.
struct OwnedEvent {};

}  // namespace VurHotfixRunTime
