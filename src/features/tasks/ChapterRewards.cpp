#include "features/tasks/ChapterRewards.h"

#include "features/remind/RemindController.h"
#include "framework/Game.h"
#include "protocol/Achievement.h"
#include "tables/catalogue/Chapters.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

namespace {

bool HasState(const ChapterRewards::Item& item, EClaim state) { return EClaim{item->State} == state; }
bool AnyOpen(const ChapterRewards::Items& goals) {
    return !std::ranges::all_of(goals, [](const auto& goal) { return HasState(goal, EClaim::Taken); });
}

}  // namespace

const ChapterRewards::Items& ChapterRewards::Current() const {
    static const Items sNone;
    const Items* goals = mGoals.Find(CurrentChapter);
    return goals ? *goals : sNone;
}

ChapterRewards::Item ChapterRewards::Get(int index) const { return Records::At(Current(), index); }
ChapterRewards::Item ChapterRewards::GetBox(int index) const { return Records::At(mBoxes, index); }

// Returns the last finished chapter before the first unfinished one.
int ChapterRewards::FinishProgress() const {
    int progress = 0;
    for (const Item& box : mBoxes) {
        if (HasState(box, EClaim::NotYet)) break;
        progress = box->Id;
    }
    return progress;
}

bool ChapterRewards::AnyReady(const Items& items) {
    return std::ranges::any_of(items, [](const Item& item) { return HasState(item, EClaim::Ready); });
}

void ChapterRewards::Sort(Items& items) {
    std::ranges::stable_sort(items, {}, [](const Item& item) { return ClaimOrder(EClaim{item->State}); });
}

void ChapterRewards::Sort() {
    if (Items* goals = mGoals.Find(CurrentChapter)) Sort(*goals);
}

void ChapterRewards::SetInfo(const Items& goals, const Items& boxes) {
    mBoxes = boxes;
    mGoals.Clear();
    for (const Item& goal : goals)
        if (const auto chapter = mChapterOf(goal->Id)) mGoals[*chapter].push_back(goal);
    if (!Choose(&AnyReady) && !Choose(&AnyOpen) && Count() == 0 && !mGoals.Empty())
        CurrentChapter = std::ranges::max(mGoals.Keys());
    Remind();
}

bool ChapterRewards::Choose(bool (*isWanted)(const Items& goals)) {
    const auto found = std::ranges::find_if(mGoals, [&](const auto& one) { return isWanted(one.second); });
    if (found == mGoals.end()) return false;
    CurrentChapter = found->first;
    return true;
}

bool ChapterRewards::UpdateGoal(const Item& goal) {
    const auto chapter = mChapterOf(goal->Id);
    if (!chapter) return false;
    Items* goals = mGoals.Find(*chapter);
    if (!goals) return true;
    for (Item& held : *goals)
        if (held->Id == goal->Id) held = goal;
    const bool isThrough = !AnyOpen(*goals) && CurrentChapter != ChapterBaseManager::instance().Size();
    if (!AnyReady(*goals) && !Choose(&AnyReady) && isThrough) Choose(&AnyOpen);
    Remind();
    return true;
}

void ChapterRewards::UpdateBox(const Item& box) {
    if (Records::Find(mBoxes, &Msg::RewardListItem::Id, box->Id)) Records::Put(mBoxes, &Msg::RewardListItem::Id, box);
    Remind();
}

void ChapterRewards::Reset() {
    mGoals.Clear();
    mBoxes.clear();
}

void ChapterRewards::Remind() const {
    Game::Get<RemindController>().SetSign(AnyReady(mBoxes) || AnyReady(Current()), Build_Bubble::Dailytask, mDot);
}

}  // namespace VurHotfixRunTime
