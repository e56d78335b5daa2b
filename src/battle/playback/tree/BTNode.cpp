#include "battle/playback/tree/BTNode.h"

#include <random>

#include "startup/Logger.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime::BT {

// ---- The database

UnitGroup* BTDatabase::GroupOf(int64_t uuid) const {
    for (UnitGroup* group : {Attacker, Defencer, Party})
        if (group && group->IsExistUnit(uuid)) return group;
    return nullptr;
}

Unit* BTDatabase::FindUnit(int64_t uuid) const {
    const UnitGroup* group = GroupOf(uuid);
    return group ? group->GetUnit(uuid) : nullptr;
}

// ---- Leaves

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
    if (mStatus != Running) return;
    mCourse = {};
    mStatus = Over;
}

// ---- Several children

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

EBTResult BTWeightRandomSelector::Tick() {
    static std::mt19937 random{std::random_device()()};
    if (mChildNodes.empty()) return EBTResult::Success;
    while (!mActiveChildIndex) {
        const size_t index = std::uniform_int_distribution<size_t>(0, mChildNodes.size() - 1)(random);
        if (std::ranges::find(mFailedChildIdxList, index) == mFailedChildIdxList.end()) mActiveChildIndex = index;
    }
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

// ---- One child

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
    if (mCount && ++mCurrentCount > mCount) return EBTResult::Success;
    return ChildNode->Tick() == EBTResult::Failed && mEndOnFailure ? EBTResult::Failed : EBTResult::Running;
}

void BTRepeater::Clear() {
    BTDecorator::Clear();
    mCurrentCount = 0;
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
