#include "battle/playback/tree/BTNode.h"

#include <numeric>
#include <random>
#include <ranges>

#include "engine/Log.h"
#include "engine/Outside.h"
#include "startup/log/Logger.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime::BT {

// ---- BTDatabase

UnitGroup* BTDatabase::GroupOf(int64_t uuid) const {
    for (UnitGroup* group : {Attacker, Defencer, Party})
        if (group && group->IsExistUnit(uuid)) return group;
    return nullptr;
}

Unit* BTDatabase::FindUnit(int64_t uuid) const {
    const UnitGroup* group = GroupOf(uuid);
    return group ? group->GetUnit(uuid) : nullptr;
}

// ---- Leaves of the tree

EBTResult BTAction::Tick() {
    if (mStatus == Over) return EBTResult::Success;
    try {
        if (mStatus == Ready) mCourse = mStart(*mDataBase);
        mStatus = mCourse.GoOn() ? Running : Over;
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("{0}: {1}", mName, error.what());
        mStatus = Over;
    }
    if (mStatus == Over) mCourse = {};
    return mStatus == Over ? EBTResult::Success : EBTResult::Running;
}

void BTAction::Clear() {
    if (mStatus == Running) {
        mCourse = {};
        mStatus = Over;
    }
    if (mAtClear && mDataBase) engine::RunGuarded(mName, [this] { mAtClear(*mDataBase); });
}

BTNodePtr BTActionCallback(std::function<void(BTDatabase&)> callback, EBTExecuteOpt when) {
    const auto atTick = [callback, when](BTDatabase& database) {
        if (callback && when != EBTExecuteOpt::OnClear) callback(database);
        return Course();
    };
    return std::make_unique<BTAction>("BTActionCallback", atTick,
                                      when == EBTExecuteOpt::OnTick ? nullptr : std::move(callback));
}

// ---- Nodes with several children

void BTComposite::Activate(BTDatabase& database) {
    BTNode::Activate(database);
    for (const auto& child : mChildNodes) child->Activate(database);
}

void BTComposite::Clear() {
    for (const auto& child : mChildNodes) child->Clear();
}

template <EBTResult Stop>
EBTResult BTRow<Stop>::Tick() {
    constexpr EBTResult kWhole = Stop == EBTResult::Failed ? EBTResult::Success : EBTResult::Failed;
    if (mChildNodes.empty()) return EBTResult::Success;
    const EBTResult result = mChildNodes[mActiveChildIndex]->Tick();
    if (result == EBTResult::Running) return result;
    if (result == Stop) return End(result);
    return ++mActiveChildIndex < mChildNodes.size() ? EBTResult::Running : End(kWhole);
}

template <EBTResult Stop>
void BTRow<Stop>::Clear() {
    BTComposite::Clear();
    mActiveChildIndex = 0;
}

template <EBTResult Stop>
EBTResult BTParallel<Stop>::Tick() {
    constexpr EBTResult kWhole = Stop == EBTResult::Failed ? EBTResult::Success : EBTResult::Failed;
    if (mChildNodes.empty() && Stop == EBTResult::Failed) return kWhole;
    for (size_t index = 0; index < mChildNodes.size(); ++index) {
        if (std::ranges::find(mCompleteChildIdxList, index) != mCompleteChildIdxList.end()) continue;
        const EBTResult result = mChildNodes[index]->Tick();
        if (result == EBTResult::Running) continue;
        if (result == Stop) return End(result);
        mCompleteChildIdxList.push_back(index);
        if (mCompleteChildIdxList.size() == mChildNodes.size()) return End(kWhole);
    }
    return EBTResult::Running;
}

template <EBTResult Stop>
void BTParallel<Stop>::Clear() {
    BTComposite::Clear();
    mCompleteChildIdxList.clear();
}

template class BTRow<EBTResult::Failed>;
template class BTRow<EBTResult::Success>;
template class BTParallel<EBTResult::Failed>;
template class BTParallel<EBTResult::Success>;

std::optional<size_t> BTWeightRandomSelector::Draw() const {
    static std::mt19937 random{engine::Outside::Seed()};
    std::vector<int> weights(mChildNodes.size(), 1);
    std::ranges::copy(mChildNodeWeightList | std::views::take(weights.size()), weights.begin());
    for (const size_t failed : mFailedChildIdxList) weights[failed] = 0;
    const int sum = std::accumulate(weights.begin(), weights.end(), 0);
    if (sum <= 0) return std::nullopt;
    int left = std::uniform_int_distribution(0, sum - 1)(random);
    const auto drawn = std::ranges::find_if(weights, [&](int weight) { return (left -= weight) < 0; });
    return static_cast<size_t>(drawn - weights.begin());
}

EBTResult BTWeightRandomSelector::Tick() {
    if (mChildNodes.empty()) return EBTResult::Success;
    if (!mActiveChildIndex) mActiveChildIndex = Draw();
    if (!mActiveChildIndex) return End(EBTResult::Failed);
    const EBTResult result = mChildNodes[*mActiveChildIndex]->Tick();
    if (result == EBTResult::Running) return result;
    if (result == EBTResult::Success) return End(result);
    mFailedChildIdxList.push_back(*std::exchange(mActiveChildIndex, std::nullopt));
    return mFailedChildIdxList.size() < mChildNodes.size() ? EBTResult::Running : End(result);
}

void BTWeightRandomSelector::Clear() {
    BTComposite::Clear();
    mActiveChildIndex.reset();
    mFailedChildIdxList.clear();
}

// ---- Nodes with one child

void BTDecorator::Activate(BTDatabase& database) {
    BTNode::Activate(database);
    ChildNode->Activate(database);
}

EBTResult BTInverter::Tick() {
    const EBTResult result = ChildNode->Tick();
    if (result == EBTResult::Running) return result;
    return result == EBTResult::Success ? EBTResult::Failed : EBTResult::Success;
}

EBTResult BTDelay::Tick() {
    mTime += engine::Time::Delta();
    return mTime < mDelay ? EBTResult::Running : ChildNode->Tick();
}

void BTDelay::Clear() {
    BTDecorator::Clear();
    mTime = 0;
}

EBTResult BTTimer::Tick() {
    mTime += engine::Time::Delta();
    if (mTime < mInterval) return EBTResult::Running;
    mTime = 0;
    return ChildNode->Tick();
}

void BTTimer::Clear() {
    BTDecorator::Clear();
    mTime = 0;
}

EBTResult BTRepeater::Tick() {
    if (mCount && ++mCurrentCount > *mCount) return EBTResult::Success;
    return ChildNode->Tick() == EBTResult::Failed && mEndOnFailure ? EBTResult::Failed : EBTResult::Running;
}

void BTRepeater::Clear() {
    BTDecorator::Clear();
    mCurrentCount = 0;
}

EBTResult BTConditionEvaluator::Tick() {
    const auto holds = [this](const auto& check) { return check(*mDataBase); };
    if (!mIsConditionsComplete)
        mIsConditionsComplete = mLogicOpt == EBTLogic::And ? std::ranges::all_of(mConditionals, holds)
                                                           : std::ranges::any_of(mConditionals, holds);
    return mIsConditionsComplete ? ChildNode->Tick() : EBTResult::Failed;
}

void BTConditionEvaluator::Clear() {
    BTDecorator::Clear();
    mIsConditionsComplete = false;
}

EBTResult BTWhen::Tick() {
    if (!mIsSucceed) mIsSucceed = mCheck(*mDataBase);
    return *mIsSucceed && ChildNode->Tick() == EBTResult::Running ? EBTResult::Running : EBTResult::Success;
}

void BTScope::Activate(BTDatabase& database) {
    mOwn = database;
    mChange(mOwn);
    BTDecorator::Activate(mOwn);
}

}  // namespace VurHotfixRunTime::BT
