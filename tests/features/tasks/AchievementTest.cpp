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
#include "ui/shared/OwnedEvent.h"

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

// The normal and the nightmare chapters have a page each, with goals, chests and progress of their own.
TEST_F(Achievements, AreClaimedOnTheirChaptersPage) {
    Connect();
    auto* window = Game::WindowsMgr().ShowWindow<TaskWndActivity>();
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
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);  // the window grows to its full size
    engine::Node* page = window->gameObject()->Find("Achievement");
    const auto open = [&](size_t tab) {
        Click(window->gameObject()->Find("Tag")->Child(tab));
        Frame(0.3f);
    };
    const auto progress = [&] { return page->Find("ChapterExp")->Find("Exp")->Get<engine::Slider>()->Value(); };
    const auto claim = [&] { return page->Find("StageView")->Find("Content")->Child(0)->Find("Button_Reward"); };

    const auto chests = [&] {
        std::string all;
        for (const char* box : {"Box1", "Box2", "Box3"}) all += Marks(page->Find(box), {"Open", "Message"}) + ".";
        return all;
    };

    EXPECT_EQ(Pictures(window->gameObject()->Find("Tag")), "tab_active tab_normal dot tab_normal dot tab_normal dot");
    open(1);
    EXPECT_FALSE(window->gameObject()->Find("DailyTask")->ActiveSelf());
    EXPECT_EQ(Reads(page),
              "满堂宾客 招募随从5次（0/5） 3 领取 一身是铁 强化装备50次（17/50） 20 前往 初入江湖 角色达到10级（0/"
              "10） 20 已领取");
    EXPECT_EQ(Pictures(page->Find("StageView")->Find("Content")->Child(0)->Find("ItemView")), "item_bg_3 hire_ticket");
    const float alone = page->Find("StageView")->Rect()->Size().y;
    Click(claim());
    EXPECT_EQ(Asked<C2L_AchievementGet>().Id, 4);
    Game::EventMgr().FireNow(OwnedEvent{});  // the reward is here
    Say<L2C_AchievementInfo>([](auto& reply) { reply.Item = {Item(5, 0)}; });
    Frame();
    EXPECT_EQ(Reads(page), "擂台常客 竞技场对决20次（0/20） 200 前往");
    open(2);
    EXPECT_LT(page->Find("StageView")->Rect()->Size().y, alone) << "the chests stand above it";
    EXPECT_FLOAT_EQ(progress(), 0.4f);
    EXPECT_EQ(Reads(page),
              "沉钟之下·深入 通关本章全部关卡 50 1000 领取 沉钟之下·初探 通关本章前三关 20 1000 第一章 第二章 第三章 "
              "第四章 第五章");
    EXPECT_EQ(chests(), "Open.Message..");
    std::string held;
    for (const char* box : {"Box3", "Box4"}) {
        Click(page->Find(box));
        const auto* details = Game::WindowsMgr().FindWindow<ItemDetailsWnd>();
        ASSERT_TRUE(details && Until([&] { return details->IsVisible(); }));
        held += Reads(details->gameObject()) + " ";
        Game::WindowsMgr().CloseWindow<ItemDetailsWnd>();
    }
    EXPECT_EQ(held, "奖励预览 150 2 30 奖励预览 200 2 40 ");
    Click(page->Find("Box2"));
    const auto chest = Asked<C2L_ChapterRewardGet>();
    EXPECT_EQ(std::pair(chest.Id, chest.Tag), std::pair(2, int{AchievementController::Box}));
    Click(claim());
    const auto goal = Asked<C2L_ChapterRewardGet>();
    EXPECT_EQ(std::pair(goal.Id, goal.Tag), std::pair(12, int{AchievementController::Goal}));

    Take(12, AchievementController::Goal);
    Take(2, AchievementController::Box);
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(Reads(page->Find("StageView")),
              "沉钟之下·初探 通关本章前三关 20 1000 沉钟之下·深入 通关本章全部关卡 50 1000 已领取");
    EXPECT_EQ(chests(), "Open.Open..");
    open(1);
    Say<L2C_AchievementGet>([](auto& reply) { reply.Item = {Item(5, 2)}; });
    Frame();
    EXPECT_EQ(Reads(page), "擂台常客 竞技场对决20次（0/20） 200 已领取");

    open(3);
    EXPECT_FLOAT_EQ(progress(), 0.2f);
    EXPECT_EQ(Reads(page),
              "锈水暗渠·深入（噩梦） 通关本章前四关 100 4000 领取 锈水暗渠·初探（噩梦） 通关本章前两关 40 4000 第一章 "
              "第二章 第三章 第四章 第五章");
    EXPECT_EQ(chests(), "Message...");
    Click(page->Find("Box1"));
    EXPECT_EQ(Asked<C2L_ChapterRewardHrGet>().Id, 1);
    Click(claim());
    EXPECT_EQ(Asked<C2L_ChapterRewardHrGet>().Id, 22);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_3));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_2)) << "each tab has its own";
    Say<L2C_ChapterRewardHrInfo>([](auto& reply) {
        reply.ChapterItem = {Item(21, 0), Item(22, 0)};
        reply.ChapterBox = {Item(1, 2), Item(2, 0), Item(3, 0), Item(4, 0), Item(5, 0)};
    });
    Frame();
    EXPECT_FALSE(IsMarked(Build_Child::Subset_3));
    EXPECT_EQ(chests(), "Open...") << "the page follows the new list";
    open(0);
    EXPECT_EQ(Marks(window->gameObject(), {"DailyTask", "Achievement"}), "DailyTask");
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
