#pragma once
#include "features/tasks/ChapterRewards.h"
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct L2C_AchievementGet;
struct L2C_AchievementInfo;
struct L2C_ChapterRewardGet;
struct L2C_ChapterRewardHrGet;
struct L2C_ChapterRewardHrInfo;
struct L2C_ChapterRewardInfo;

// The player's achievements and his rewards for the chapters, as the server counts them.
class AchievementController final : public VurHotfixFramework::ControllerBase {
public:
    using Item = ChapterRewards::Item;
    enum Tag { Goal = 1, Box = 2 };  // what is taken from a chapter

    AchievementController();
    void Reset() override;

    int AchievementInfoCount() const { return static_cast<int>(m_AchievementInfos.size()); }
    Item GetAchievementInfo(int index) const;  // none past the end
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
    void OnRspAchievementInfo(const L2C_AchievementInfo& reply);
    void OnRspAchievementGet(const L2C_AchievementGet& reply);
    void OnRspChapterRewardInfo(const L2C_ChapterRewardInfo& reply);
    void OnRspChapterRewardGet(const L2C_ChapterRewardGet& reply);
    void OnRspChapterRewardHrInfo(const L2C_ChapterRewardHrInfo& reply);
    void OnRspChapterRewardHrGet(const L2C_ChapterRewardHrGet& reply);
    void Remind() const;

    ChapterRewards::Items m_AchievementInfos;
};

}  // namespace VurHotfixRunTime
