#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/remind/RemindController.h"
#include "features/tasks/AchievementController.h"
#include "features/tasks/AchievementEvents.h"
#include "protocol/AchievementCommands.h"
#include "protocol/TaskCommands.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Goals of the sample tables: 11 to 13 belong to the first chapter, 21 to 23 to the second.
class Achievements : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<AchievementGetEvent>("achievement");
        Hear<ChapterRewardInfoEvent>("chapters");
        Hear<ChapterRewardGetEvent>("chapter");
        Say<L2C_RspTaskListCommand>();
        Enter(60);
    }
    static AchievementController& Mine() { return Game::Get<AchievementController>(); }
    static bool IsMarked(Build_Child child) {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Dailytask, child);
    }
    static std::shared_ptr<Msg::RewardListItem> Item(int id, int state) {
        auto item = std::make_shared<Msg::RewardListItem>();
        item->Id = id;
        item->State = state;
        return item;
    }
    static void Take(int id, int tag, int retCode = 0) {
        Say<L2C_ChapterRewardGet>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Tag = tag;
            reply.ChapterData = Item(id, 2);
            reply.Oitem = {Reward(101001)};
        });
    }
};

TEST_F(Achievements, AreTakenOneByOne) {
    Say<L2C_AchievementInfo>([](auto& reply) { reply.Item = {Item(1, 2), Item(2, 0), Item(3, 1), Item(4, 0)}; });
    EXPECT_TRUE(IsMarked(Build_Child::Subset_1));
    Mine().AchievementSort();
    std::vector<int> order;
    for (int index = 0; index < Mine().AchievementInfoCount(); ++index)
        order.push_back(Mine().GetAchievementInfo(index)->Id);
    EXPECT_THAT(order, ElementsAre(3, 2, 4, 1));

    for (const int retCode : {1, 0}) {
        Say<L2C_AchievementGet>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Item = {Item(3, 2), Item(5, 0)};
            reply.Oitem = {Reward(101001)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        EXPECT_EQ(Mine().AchievementInfoCount(), retCode ? 4 : 5);
        EXPECT_EQ(IsMarked(Build_Child::Subset_1), retCode != 0);
    }
    EXPECT_EQ(Mine().GetAchievementInfo(5), nullptr);
    EXPECT_THAT(Heard(), ElementsAre("achievement"));
}

TEST_F(Achievements, LeadFromChapterToChapter) {
    const ChapterRewards& chapters = Mine().Chapters;
    Say<L2C_ChapterRewardInfo>([](auto& reply) {
        reply.ChapterItem = {Item(21, 1), Item(11, 2), Item(12, 1), Item(99999, 1)};
        reply.ChapterBox = {Item(1, 2), Item(2, 1), Item(3, 0), Item(4, 1)};
    });
    EXPECT_EQ(chapters.CurrentChapter, 2) << "as the server lists them";
    EXPECT_EQ(chapters.FinishProgress(), 2);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_2));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_3));

    Take(21, AchievementController::Goal);
    EXPECT_EQ(chapters.CurrentChapter, 1);
    EXPECT_EQ(chapters.Count(), 2);
    Take(12, AchievementController::Goal, 5);
    EXPECT_EQ(chapters.Get(1)->State, 1);
    Take(12, AchievementController::Goal);
    Take(2, AchievementController::Box);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_2)) << "the last box";
    Take(4, AchievementController::Box);
    EXPECT_FALSE(IsMarked(Build_Child::Subset_2));
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_THAT(Heard(), ElementsAre("chapters", "chapter", "chapter", "chapter", "chapter"));
}

// Goals in team dungeons may stay unreached for long: they must not hide a later chapter's reward.
TEST_F(Achievements, ShowWhatCanBeTakenBeforeWhatIsLeft) {
    const ChapterRewards& chapters = Mine().Chapters;
    Say<L2C_ChapterRewardInfo>([](auto& reply) {
        reply.ChapterItem = {Item(11, 2), Item(13, 0), Item(21, 1), Item(22, 0)};
    });
    EXPECT_EQ(chapters.CurrentChapter, 2);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_2));
    Take(21, AchievementController::Goal);
    EXPECT_EQ(chapters.CurrentChapter, 2) << "nothing else is ready";
    Say<L2C_ChapterRewardInfo>([](auto& reply) { reply.ChapterItem = {Item(13, 0), Item(21, 2), Item(22, 0)}; });
    EXPECT_EQ(chapters.CurrentChapter, 1);
    Take(13, AchievementController::Goal);
    EXPECT_EQ(chapters.CurrentChapter, 2) << "the first chapter is through";
}

}  // namespace

}  // namespace VurHotfixRunTime
