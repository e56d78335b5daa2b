#pragma once
#include "features/tasks/ChapterRewards.h"
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The player's achievements and his rewards for the chapters, as the server counts them.
class AchievementController final : public VurHotfixFramework::ControllerBase {
public:
    using Item = ChapterRewards::Item;
    enum Tag { Goal = 1, Box = 2 };  // what a reward is for: a chapter's goal, or its box

    AchievementController();
    void Init() override;
    void Reset() override;

    int AchievementInfoCount() const { return static_cast<int>(m_AchievementInfos.size()); }
    Item GetAchievementInfo(int index) const;  // null past the end
    void AchievementSort() { ChapterRewards::Sort(m_AchievementInfos); }
    ChapterRewards Chapters, NightmareChapters;

    void ReqAchievementInfo();
    void ReqAchievementGet(int id);
    void ReqChapterRewardInfo();
    void ReqChapterRewardGet(int id, Tag tag);
    void ReqChapterRewardHrInfo();
    void ReqChapterRewardHrGet(int id, Tag tag);

private:
    struct Replies;
    void Remind() const;

    ChapterRewards::Items m_AchievementInfos;
};

}  // namespace VurHotfixRunTime
