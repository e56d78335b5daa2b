#pragma once

// Fired when the rewards of a page of the welfare window change.
namespace VurHotfixRunTime::WelfareEvents {

struct Levels {};
struct Online {};

}  // namespace VurHotfixRunTime::WelfareEvents
