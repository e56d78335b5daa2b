#pragma once

// What the player can be given has changed; each page hears of its own.
namespace VurHotfixRunTime::WelfareEvents {

struct Levels {};
struct Online {};

}  // namespace VurHotfixRunTime::WelfareEvents
