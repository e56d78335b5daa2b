#include "rules/DispatchRules.h"

#include "protocol/Retinue.h"
#include "tables/catalogue/Followers.h"

namespace VurHotfixRunTime::DispatchRules {

namespace {

bool HasFeature(const Msg::RetinueData& follower, int feature) {
    const auto* row = RetinueBaseManager::instance().Find(follower.RetinueId);
    return row && std::ranges::count(row->retinueFeatureID.ID, feature);
}

bool Meets(const Msg::RetinueData& follower, const RetinueDispConditionBase& condition) {
    enum { Feature = 1, FightVal, Level, Star };
    const int threshold = condition.num.Num;
    switch (condition.type) {
        case Feature: return HasFeature(follower, threshold);
        case FightVal: return follower.FightVal >= threshold;
        case Level: return static_cast<int>(follower.Level) >= threshold;
        // Star and threshold both count steps, of which several make a star.
        case Star: return static_cast<int>(follower.Star) >= threshold;
        default: return false;
    }
}

bool IsMet(int conditionId, const std::vector<std::shared_ptr<const Msg::RetinueData>>& followers) {
    constexpr int kFeature = 1, kLast = 4;
    const auto* condition = RetinueDispConditionBaseManager::instance().Find(conditionId);
    if (!condition || condition->type < kFeature || condition->type > kLast) return false;
    auto count = std::ranges::count_if(followers, [&](const auto& one) { return one && Meets(*one, *condition); });
    if (condition->type == kFeature) count = std::min<decltype(count)>(count, 1);  // several followers count as one
    return count >= condition->num.ID;
}

}  // namespace

Odds OddsOf(const ::RetinueDispatchBase& errand,
            const std::vector<std::shared_ptr<const Msg::RetinueData>>& followers) {
    Odds odds{static_cast<int>(followers.size()) * errand.retinueRate, {}};
    for (const auto& condition : errand.missionCondition.Data) {
        odds.isMet.push_back(IsMet(condition.ID, followers));
        if (odds.isMet.back()) odds.rate += condition.Num;
    }
    if (odds.rate > 0) odds.rate += errand.rate;
    return odds;
}

int64_t Duration(const ::RetinueDispatchBase& errand, int rate) {
    return errand.time * int64_t{1000} - int64_t{rate - errand.rate} * errand.num * 10;
}

int64_t HurryPrice(const ::RetinueDispatchBase& errand, int64_t timeLeft) {
    const int64_t unit = std::max(errand.num2, 1);
    return (timeLeft / 1000 + unit - 1) / unit;
}

}  // namespace VurHotfixRunTime::DispatchRules
