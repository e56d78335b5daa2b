#include "clock/HeartBeatController.h"
#include "features/Items.h"
#include "features/events/EventFixture.h"
#include "features/events/feasts/CelebrationWnd.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

class Feasts : public EventFixture {
protected:
    void SetUp() override {
        EventFixture::SetUp();
        Enter(30);
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
    }
    static SevenDay2Controller& Feast() { return Game::Get<SevenDay2Controller>(); }
    // Tells the client of a feast on its third day, with this goal reached.
    static void Tell(int goal) {
        Say<L2C_SevenDay2InfoCommand>([=](auto& info) {
            info.EndTime = kToday + 13 * kDay;
            info.Item.push_back(std::make_shared<Msg::SevenDay2ListItem>());
            info.Item.back()->Id = goal;
            info.Item.back()->State = 1;
        });
    }
    // Tells of 200 points with a reward taken and one ready, and of goals of the first two days in each state.
    static void TellGoals() {
        const auto goal = [](int id, int count, int state) {
            auto entry = std::make_shared<Msg::SevenDay2ListItem>();
            entry->Id = id;
            entry->Count = count;
            entry->State = state;
            return entry;
        };
        Say<L2C_SevenDay2InfoCommand>([&](auto& info) {
            info.EndTime = kToday + 13 * kDay;
            info.Score = 200;
            info.Item = {goal(101, 1, 0), goal(102, 2, 1), goal(103, 1, 2), goal(201, 3, 1)};
            info.ScoreReward = {goal(1, 0, 2), goal(2, 0, 1)};
        });
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::SevenDay2, Build_Child::Subset_0);
    }
};

TEST_F(Feasts, CallForDaysThatHaveCome) {
    Tell(401);  // a goal of the fourth day
    EXPECT_EQ(Feast().CurrentDay(), 2);
    EXPECT_FALSE(IsLit());
    Game::Get<HeartBeatController>().ResetGameTime(kToday + kDay);
    Tell(401);
    EXPECT_TRUE(IsLit());
    Say<L2C_SevenDay2UpdateItemCommand>([](auto& update) {
        update.UItem.push_back(std::make_shared<Msg::SevenDay2ListItem>());
        update.UItem.back()->Id = 401;
        update.UItem.back()->State = 2;
    });
    EXPECT_FALSE(IsLit());
    Say<L2C_SevenDay2UpdateItemCommand>([](auto& update) {
        update.UScoreReward.push_back(std::make_shared<Msg::SevenDay2ListItem>());
        update.UScoreReward.back()->Id = 1;
        update.UScoreReward.back()->State = 1;
    });
    EXPECT_TRUE(IsLit());
}

TEST_F(Feasts, KeepDaysToComeShut) {
    Tell(101);
    auto* window = Open<CelebrationWnd>();
    EXPECT_TRUE(window->gameObject()->Find("Button_Reward")->ActiveInHierarchy()) << "it opens on the first day";
    for (const char* day : {"Day4", "Day5"}) {
        Click(window->gameObject()->Find(day));
        EXPECT_THAT(Tips(), testing::ElementsAre(CommonHelper::GetTranslate(31028))) << day;
    }
    Connect();
    Click(window->gameObject()->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_SevenDay2GetCommand>().Id, 101);
}

TEST_F(Feasts, GiveEachRewardForTheScoreOnce) {
    Tell(101);
    const auto* window = Open<CelebrationWnd>();
    engine::Node* reward = window->gameObject()->Find("ScoreReward")->Child(1);
    const auto tell = [](int state) {
        Say<L2C_SevenDay2UpdateItemCommand>([state](auto& update) {
            update.UScoreReward.push_back(std::make_shared<Msg::SevenDay2ListItem>());
            update.UScoreReward.back()->Id = 2;
            update.UScoreReward.back()->State = state;
        });
    };
    tell(1);
    EXPECT_TRUE(reward->Find("Ready")->ActiveSelf());
    Connect();
    Click(reward);
    EXPECT_EQ(Asked<C2L_SevenDay2ScoreGetCommand>().Id, 2);
    tell(2);
    EXPECT_TRUE(reward->Find("Taken")->ActiveSelf());
    EXPECT_FALSE(reward->Find("Ready")->ActiveSelf());
}

TEST_F(Feasts, SayThatTheyHaveNotBegun) {
    Game::Get<HeartBeatController>().ResetGameTime(kToday - 3 * kDay);
    Tell(101);
    auto* window = Open<CelebrationWnd>();
    EXPECT_THAT(Tips(), testing::ElementsAre(CommonHelper::GetTranslate(31028)));
    EXPECT_FALSE(window->gameObject()->Find("Button_Reward")->ActiveInHierarchy());
}

TEST_F(Feasts, TellWhatTheScoreBrings) {
    TellGoals();
    engine::Node* view = Open<CelebrationWnd>()->gameObject();
    EXPECT_EQ(TextOf(view, "TimeText"), "12天");
    EXPECT_EQ(TextOf(view, "ScoreText"), "200");
    EXPECT_FLOAT_EQ(view->Find("Exp")->Get<engine::Slider>()->Value(), 200 / 560.0f);
    EXPECT_EQ(TextOf(view->Find("Follow"), "NameText"), "钟无眠");
    engine::Node* rewards = view->Find("ScoreReward");
    EXPECT_THAT(Texts(rewards, "Text"), ElementsAre("100", "200", "320", "440", "560"));
    EXPECT_THAT(Texts(rewards, "Text_Num"), ElementsAre("50", "3", "3", "", ""));
    EXPECT_EQ(CountSeen(rewards, "Ready"), 1);
    EXPECT_EQ(CountSeen(rewards, "Taken"), 1);
    Say<L2C_SevenDay2ScoreGetCommand>([](auto& reply) { reply.Oitem = {Reward(101001)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
}

TEST_F(Feasts, TellWhatEachDayAsksFor) {
    TellGoals();
    Connect();
    engine::Node *view = Open<CelebrationWnd>()->gameObject(), *goals = view->Find("TaskView");
    EXPECT_THAT(Texts(view->Find("Tab")->Child(0)->Find("Image_Page_Active"), "Text"), ElementsAre("1日"));
    EXPECT_EQ(CountSeen(view->Find("Tab"), "Image_Page_Active"), 1);
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("完成每日挑战2次", "捐献2次", "登录游戏", "竞技场挑战3次"));
    EXPECT_THAT(Texts(goals, "ActGoalText"), ElementsAre("（1/2）", "（2/2）", "（1/1）", "（0/3）"));
    EXPECT_EQ(CountSeen(goals, "Button_Reward"), 1);
    EXPECT_EQ(CountSeen(goals, "Button_Prize"), 1);
    EXPECT_EQ(CountSeen(goals, "Button_Go"), 2);
    EXPECT_EQ(CountSeen(view->Find("Tab"), "Alert"), 2);
    Click(view->Find("Day2"));
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("招募3次", "喂养宠物3次", "通关副本3次", "完成每日挑战2次"));
    Click(goals->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_SevenDay2GetCommand>().Id, 201);
    Say<L2C_SevenDay2GetCommand>([](auto& reply) {
        reply.Score = 210;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(TextOf(view, "ScoreText"), "210");
    EXPECT_TRUE(Sees(view->Find("Day2"), "Image_Page_Active")) << "the player's choice stays";
}

TEST_F(Feasts, BeginAnewWithEachList) {
    TellGoals();
    engine::Node* view = Open<CelebrationWnd>()->gameObject();
    Say<L2C_SevenDay2InfoCommand>([](auto& info) { info.EndTime = kToday + kHour + 30 * kSecond; });
    EXPECT_THAT(TextOf(view, "TimeText"), testing::StartsWith("01:00:")) << "the last day";
    EXPECT_EQ(TextOf(view, "ScoreText"), "0");
    EXPECT_EQ(CountSeen(view->Find("ScoreReward"), "Taken") + CountSeen(view->Find("TaskView"), "Button_Reward"), 0);
    Say<L2C_SevenDay2InfoCommand>([](auto& info) { info.EndTime = kToday + 3 * kDay; });
    Frame(1.1f);
    EXPECT_EQ(TextOf(view, "TimeText"), "2天");
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
}

TEST_F(Feasts, WelcomeWhoHasComeBack) {
    Say<L2C_SevenDay3InfoCommand>([](auto& info) {
        info.EndTime = kToday + 6 * kDay;
        auto& goal = Records::Add(info.Item);
        goal.Id = 101;
        goal.Count = 1;
    });
    engine::Node* view = Open<ReturnWnd>()->gameObject();
    EXPECT_EQ(TextOf(view, "TimeText"), "5天");
    EXPECT_EQ(TextOf(view->Find("Follow"), "NameText"), "小灯灵");
    EXPECT_THAT(Texts(view->Find("ScoreReward"), "Text"), ElementsAre("50", "100", "160", "220", "280"));
    EXPECT_THAT(Texts(view, "ActNameText"), ElementsAre("完成每日挑战2次", "捐献2次", "登录游戏", "竞技场挑战3次"));
    EXPECT_THAT(Texts(view, "ActGoalText"), ElementsAre("（1/2）", "（0/2）", "（0/1）", "（0/3）"));
    EXPECT_FLOAT_EQ(view->Find("jindu")->Get<engine::Slider>()->Value(), 0.5);
}

}  // namespace

}  // namespace VurHotfixRunTime
