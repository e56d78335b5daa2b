#pragma once

namespace VurHotfixRunTime {

// What the player owns has changed: bags, counts beside them, or money. Costs, numbers of items and red dots listen to
// nothing else; it comes once, however many things changed together.
struct OwnedEvent {};

}  // namespace VurHotfixRunTime
