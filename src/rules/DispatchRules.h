#pragma once
#include "standard.h"

struct RetinueDispatchBase;

namespace Msg {
struct RetinueData;
}

// What decides on an errand. The practice server goes by the same rules, so that what the window promises is kept.
namespace VurHotfixRunTime::DispatchRules {

struct Odds {
    int rate = 0;             // hundredths of a percent
    std::vector<bool> isMet;  // each of the errand's conditions
};
Odds OddsOf(const ::RetinueDispatchBase& errand, const std::vector<std::shared_ptr<const Msg::RetinueData>>& followers);
// Milliseconds: good odds save time.
int64_t Duration(const ::RetinueDispatchBase& errand, int rate);
// What it costs to be done at once, by the milliseconds left.
int64_t HurryPrice(const ::RetinueDispatchBase& errand, int64_t timeLeft);

}  // namespace VurHotfixRunTime::DispatchRules
