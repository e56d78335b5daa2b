#pragma once
#include "features/remind/RemindKeys.h"
#include "framework/Records.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
struct RewardListItem;
}

namespace VurHotfixRunTime {

// The rewards for the goals of the chapters, and a box for each chapter. Normal and nightmare chapters have a set each.
class ChapterRewards {
public:
    using Item = std::shared_ptr<const Msg::RewardListItem>;
    using Items = RecordList<Msg::RewardListItem>;
    // A function that returns the chapter of a goal; nullopt if the table lacks the goal.
    using ChapterOf = std::optional<int> (*)(int id);

    ChapterRewards(ChapterOf chapterOf, Build_Child dot) : mChapterOf(chapterOf), mDot(dot) {}

    // The shown chapter: the first with a reward to take, else with one to earn, else the last.
    int CurrentChapter = 0;
    int FinishProgress() const;
    int Count() const { return static_cast<int>(Current().size()); }
    Item Get(int index) const;  // a goal of the current chapter; null past the end, like GetBox
    Item GetBox(int index) const;
    void Sort();  // puts rewards that can be taken first, and taken ones last
    static void Sort(Items& items);
    static bool AnyReady(const Items& items);

    void SetInfo(const Items& goals, const Items& boxes);
    // Notes that a goal's reward was taken. Returns false if the table lacks the goal.
    bool UpdateGoal(const Item& goal);
    void UpdateBox(const Item& box);
    void Reset();
    void Remind() const;

private:
    const Items& Current() const;
    bool Choose(bool (*isWanted)(const Items& goals));  // shows the first wanted chapter; false: there is none

    const ChapterOf mChapterOf;
    const Build_Child mDot;
    Dictionary<int, Items> mGoals;  // by chapter
    Items mBoxes;                   // one for each chapter, in order
};

}  // namespace VurHotfixRunTime
