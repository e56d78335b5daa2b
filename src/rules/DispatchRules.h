#pragma once
#include "standard.h"

struct RetinueDispatchBase;

namespace Msg {
struct RetinueData;
}

// The rules for followers' errands. The practice server uses the same ones, so that the window's promises are kept.
namespace VurHotfixRunTime::DispatchRules {

struct Odds {
    int rate = 0;             // hundredths of a percent
    std::vector<bool> isMet;  // for each condition of the errand, whether it is met
};
Odds OddsOf(const ::RetinueDispatchBase& errand, const std::vector<std::shared_ptr<const Msg::RetinueData>>& followers);
// Returns how many milliseconds an errand takes: good odds save time.
int64_t Duration(const ::RetinueDispatchBase& errand, int rate);
// Returns what it costs to end an errand at once, by the milliseconds left.
int64_t HurryPrice(const ::RetinueDispatchBase& errand, int64_t timeLeft);

}  // namespace VurHotfixRunTime::DispatchRules
