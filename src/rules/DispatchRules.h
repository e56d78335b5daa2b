#pragma once
#include "standard.h"

struct RetinueDispatchBase;

namespace Msg {
struct RetinueData;
}

// The rules for followers' errands. The practice server uses them, too, so that it does what the window promises.
namespace VurHotfixRunTime::DispatchRules {

struct Odds {
    int rate = 0;             // chance of success, in hundredths of a percent
    std::vector<bool> isMet;  // for each condition of the errand, whether it is met
};
Odds OddsOf(const ::RetinueDispatchBase& errand, const std::vector<std::shared_ptr<const Msg::RetinueData>>& followers);
// Returns how many milliseconds an errand takes: good odds save time.
int64_t Duration(const ::RetinueDispatchBase& errand, int rate);
// Returns what it costs to end an errand at once, by the milliseconds left.
int64_t HurryPrice(const ::RetinueDispatchBase& errand, int64_t timeLeft);

}  // namespace VurHotfixRunTime::DispatchRules
