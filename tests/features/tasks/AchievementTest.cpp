#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "features/tasks/AchievementController.h"
#include "features/tasks/AchievementEvents.h"
#include "features/tasks/TaskWndActivity.h"
#include "protocol/AchievementCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"
#include "ui/rewards/ItemDetailsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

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
    EXPECT_FALSE(IsMarked(Build_Child::Subset_2));
    Say<L2C_ChapterRewardInfo>([](auto& reply) { reply.ChapterItem = {Item(13, 0), Item(21, 2), Item(22, 0)}; });
    EXPECT_EQ(chapters.CurrentChapter, 1);
    Take(13, AchievementController::Goal);
    EXPECT_EQ(chapters.CurrentChapter, 2) << "the first chapter is through";
}

TEST_F(Achievements, ShowTheLastChapterWhenAllIsTaken) {
    const ChapterRewards& chapters = Mine().Chapters;
    Say<L2C_ChapterRewardInfo>([](auto& reply) { reply.ChapterItem = {Item(11, 2), Item(21, 2), Item(22, 2)}; });
    EXPECT_EQ(std::pair(chapters.CurrentChapter, chapters.Count()), std::pair(2, 2));
}

// The server does not tell when a run has reached a goal: the client asks when the player is back.
TEST_F(Achievements, AreAskedForInTheTown) {
    Connect();
    for (const InTown* feature : InTown::All()) feature->wake();
    std::vector<int> asked;
    while (asked.empty() || (asked.back() && asked.back() != kOpcode<C2L_ChapterRewardHrInfo>))
        asked.push_back(NextRequest().first);
    EXPECT_THAT(asked, testing::IsSupersetOf({kOpcode<C2L_AchievementInfo>, kOpcode<C2L_ChapterRewardInfo>,
                                              kOpcode<C2L_ChapterRewardHrInfo>}));
}

// The window has a tab for the achievements, and one each for the normal and the nightmare chapters. They share a page.
class AchievementPages : public Achievements {
protected:
    enum { Achieved = 1, Normal, Nightmare };

    void SetUp() override {
        Achievements::SetUp();
        Connect();
        const auto* window = Game::WindowsMgr().ShowWindow<TaskWndActivity>();
        ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
        Asked<C2L_AchievementInfo>();
        Game::Get<GuideController>().ResetGuide();
        Say<L2C_AchievementInfo>([](auto& reply) {
            reply.Item = {Item(1, 2), Item(3, 0), Item(4, 1)};
            reply.Item[1]->Count = 17;
        });
        Say<L2C_ChapterRewardInfo>([](auto& reply) {
            reply.ChapterItem = {Item(11, 0), Item(12, 1)};
            reply.ChapterBox = {Item(1, 2), Item(2, 1), Item(3, 0), Item(4, 0), Item(5, 0)};
        });
        Say<L2C_ChapterRewardHrInfo>([](auto& reply) {
            reply.ChapterItem = {Item(21, 0), Item(22, 1)};
            reply.ChapterBox = {Item(1, 1), Item(2, 0), Item(3, 0), Item(4, 0), Item(5, 0)};
        });
        ComeToRest();
        view = window->gameObject();
        page = view->Find("Achievement");
        goals = page->Find("StageView");
    }
    void Turn(size_t tab) const {
        Click(view->Find("Tag")->Child(tab));
        Frame(0.3f);
    }
    engine::Node* FirstGoal() const { return goals->Find("Content")->Child(0); }
    float Progress() const { return page->Find("ChapterExp")->Find("Exp")->Get<engine::Slider>()->Value(); }
    std::vector<std::string> Chests() const {
        std::vector<std::string> all;
        for (const char* box : {"Box1", "Box2", "Box3"}) all.push_back(Marks(page->Find(box), {"Open", "Message"}));
        return all;
    }

    engine::Node *view = nullptr, *page = nullptr, *goals = nullptr;
};

TEST_F(AchievementPages, ListAchievements) {
    EXPECT_EQ(Pictures(view->Find("Tag")), "tab_active tab_normal dot tab_normal dot tab_normal dot");
    Turn(Achieved);
    EXPECT_EQ(Marks(view, {"DailyTask", "Achievement"}), "Achievement");
    EXPECT_EQ(Reads(page),
              "满堂宾客 招募随从5次（0/5） 3 领取 一身是铁 强化装备50次（17/50） 20 前往 "
              "初入江湖 角色达到10级（0/10） 20 已领取");
    EXPECT_EQ(Pictures(FirstGoal()->Find("ItemView")), "item_bg_3 hire_ticket");
    Click(FirstGoal()->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_AchievementGet>().Id, 4);
    Say<L2C_AchievementInfo>([](auto& reply) { reply.Item = {Item(5, 0)}; });
    Frame();
    EXPECT_EQ(Reads(page), "擂台常客 竞技场对决20次（0/20） 200 前往");
    const float alone = goals->Rect()->Size().y;
    Turn(Normal);
    EXPECT_LT(goals->Rect()->Size().y, alone) << "the chests stand above it";
    Turn(Achieved);
    Say<L2C_AchievementGet>([](auto& reply) { reply.Item = {Item(5, 2)}; });
    Frame();
    EXPECT_EQ(Reads(page), "擂台常客 竞技场对决20次（0/20） 200 已领取");
    Turn(0);
    EXPECT_EQ(Marks(view, {"DailyTask", "Achievement"}), "DailyTask");
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
}

TEST_F(AchievementPages, GiveForTheGoalsOfAChapter) {
    Turn(Normal);
    EXPECT_FLOAT_EQ(Progress(), 0.4f);
    EXPECT_EQ(Reads(page),
              "沉钟之下·深入 通关本章全部关卡 50 1000 领取 沉钟之下·初探 通关本章前三关 20 1000 "
              "第一章 第二章 第三章 第四章 第五章");
    EXPECT_THAT(Chests(), ElementsAre("Open", "Message", ""));
    const std::pair<const char*, const char*> closed[] = {{"Box3", "奖励预览 150 2 30"}, {"Box4", "奖励预览 200 2 40"}};
    for (const auto& [box, held] : closed) {
        Click(page->Find(box));
        const auto* details = Game::WindowsMgr().FindWindow<ItemDetailsWnd>();
        ASSERT_TRUE(details && Until([&] { return details->IsVisible(); }));
        EXPECT_EQ(Reads(details->gameObject()), held);
        Game::WindowsMgr().CloseWindow<ItemDetailsWnd>();
    }
    Click(page->Find("Box2"));
    const auto chest = Asked<C2L_ChapterRewardGet>();
    EXPECT_EQ(chest.Id, 2);
    EXPECT_EQ(chest.Tag, AchievementController::Box);
    Click(FirstGoal()->Find("Button_Reward"));
    const auto goal = Asked<C2L_ChapterRewardGet>();
    EXPECT_EQ(goal.Id, 12);
    EXPECT_EQ(goal.Tag, AchievementController::Goal);

    Take(12, AchievementController::Goal);
    Take(2, AchievementController::Box);
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(Reads(goals), "沉钟之下·初探 通关本章前三关 20 1000 沉钟之下·深入 通关本章全部关卡 50 1000 已领取");
    EXPECT_THAT(Chests(), ElementsAre("Open", "Open", ""));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_2));
    EXPECT_TRUE(IsMarked(Build_Child::Subset_3)) << "each tab has its own mark";
}

TEST_F(AchievementPages, KeepNightmareChaptersApart) {
    Turn(Nightmare);
    EXPECT_FLOAT_EQ(Progress(), 0.2f);
    EXPECT_EQ(Reads(page),
              "锈水暗渠·深入（噩梦） 通关本章前四关 100 4000 领取 "
              "锈水暗渠·初探（噩梦） 通关本章前两关 40 4000 第一章 第二章 第三章 第四章 第五章");
    EXPECT_THAT(Chests(), ElementsAre("Message", "", ""));
    Click(page->Find("Box1"));
    EXPECT_EQ(Asked<C2L_ChapterRewardHrGet>().Id, 1);
    Click(FirstGoal()->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_ChapterRewardHrGet>().Id, 22);
    Say<L2C_ChapterRewardHrInfo>([](auto& reply) {
        reply.ChapterItem = {Item(21, 0), Item(22, 0)};
        reply.ChapterBox = {Item(1, 2), Item(2, 0), Item(3, 0), Item(4, 0), Item(5, 0)};
    });
    Frame();
    EXPECT_FALSE(IsMarked(Build_Child::Subset_3));
    EXPECT_THAT(Chests(), ElementsAre("Open", "", "")) << "the page follows the new list";
}

}  // namespace

}  // namespace VurHotfixRunTime
