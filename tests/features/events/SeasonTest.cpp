#include "clock/HeartBeatController.h"
#include "features/events/EventFixture.h"
#include "features/events/season/CombatTrialWnd.h"
#include "features/events/season/CombatTrialWnd_Buy1.h"
#include "features/events/season/CombatTrialWnd_Buy2.h"
#include "features/events/season/SeasonController.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/SeasonCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Draws.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

class Seasons : public EventFixture {
protected:
    void SetUp() override {
        EventFixture::SetUp();
        Enter(30);
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
    }
    static SeasonController& Season() { return Game::Get<SeasonController>(); }
    static void Tell(int level, int64_t taken) {
        Say<L2C_SeasonPassInfoCommand>([=](auto& season) {
            season.ActId = 1;
            season.Level = level;
            season.NormalRewardState = taken;
            season.StartTime = kToday - kDay;
            season.EndTime = kToday + kDay;
        });
    }
    // Returns the row of a level's rewards in the season's window.
    static Node* Level(Node* view, int number) {
        return view->Find("RewardsView")->Get<engine::RecyclingList>()->CellAt(number - 1);
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::CombatTrial, Build_Child::Subset_0);
    }
};

TEST_F(Seasons, CallWhileARewardOfAReachedLevelWaits) {
    EXPECT_EQ(Season().Level(), 1);
    EXPECT_FALSE(Season().GetActivity().IsOpen());
    Tell(3, 0b110);
    EXPECT_TRUE(IsLit());
    Say<L2C_SeasonPassGetCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_TRUE(IsLit());
    Say<L2C_SeasonPassGetCommand>([](auto& reply) { reply.NormalRewardState = 0b1110; });
    EXPECT_FALSE(IsLit());
    Say<L2C_SeasonPassRechargeStateCommand>([](auto& push) { push.RechargeState = 1; });
    EXPECT_TRUE(IsLit());  // the pass's rewards can be taken
    Game::Get<HeartBeatController>().ResetGameTime(kToday + kDay);
    Frame();
    EXPECT_FALSE(IsLit());
}

// When goals are reached, the client asks once for the new points: the server doesn't send them by itself.
TEST_F(Seasons, AskWhatAGoalHasBrought) {
    Connect();
    Say<L2C_SeasonPassInfoCommand>([](auto& season) {
        season.ActId = 1;
        for (const int goal : {1, 2}) Records::Add(season.DayEvent).EventId = goal;
    });
    const auto count = [](int goal, int count) {
        Say<L2C_SeasonPassEventUpdateCommand>([=](auto& push) {
            push.SType = Msg::SPT_Type::SeasonPassTaskDay;
            auto& entry = Records::Add(push.DayEvent);
            entry.EventId = goal;
            entry.EventCount = count;
        });
    };
    count(1, SeasonPassEventBaseManager::instance().Find(1)->count - 1);
    EXPECT_THAT(Unread(), testing::IsEmpty());
    for (const int goal : {1, 2, 1}) count(goal, SeasonPassEventBaseManager::instance().Find(goal)->count);
    Asked<C2L_SeasonPassInfoCommand>();
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "one answer tells of all";
}

// An answer with a price doesn't name its level: it is ignored if the player has chosen another level since his
// request.
TEST_F(Seasons, PriceTheChosenLevelOnly) {
    Connect();
    Tell(7, 0);
    auto* window = Open<CombatTrialWnd_Buy1>();
    const auto wait = [] {
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
    };
    const auto answer = [](int cost) { Say<L2C_SeasonPassLvUpCostCommand>([=](auto& price) { price.Cost = cost; }); };
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 8);
    Click(window->gameObject()->Find("Add_Btn"));
    answer(50);
    EXPECT_EQ(TextOf(window, "CostText"), "???");
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 9);
    for (int pause = 0; pause < 3; ++pause) wait();
    Say<L2C_RspGameServerTimeClock>();
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 9) << "the answer was lost";
    answer(100);
    EXPECT_EQ(TextOf(window, "CostText"), "100");

    Click(window->gameObject()->Find("Add_Btn"));
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 10);
    Say<L2C_SeasonPassLvUpCostCommand>([](auto& price) { price.RetCode = 7; });
    for (int pause = 0; pause < 3; ++pause) wait();
    Click(window->gameObject()->Find("Add_Btn"));
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 11) << "the same question has the same answer";
    Click(window->gameObject()->Find("Add_Btn"));
    Say<L2C_SeasonPassLvUpCostCommand>([](auto& price) { price.RetCode = 7; });
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 12) << "the former one was refused";
}

TEST_F(Seasons, ShowTheRewardsOfTheirLevels) {
    Enter(30, [](Msg::CharacterData& hero) {
        hero.GameMoney = std::make_shared<Msg::GameMoney>();
        hero.GameMoney->CopperVal = 700;
        hero.GameMoney->GoldVal = 50;
    });
    Tell(3, 0b10);
    Node* view = Open<CombatTrialWnd>()->gameObject();
    EXPECT_EQ(TextOf(view, "Level_TXT"), "3级");
    EXPECT_EQ(TextOf(view, "Exp_Text"), "0/130");
    EXPECT_EQ(TextOf(view, "TimeText"), "11月14日-11月15日");
    EXPECT_EQ(TextOf(view->Find("TongBi"), "NumText"), "700");
    EXPECT_EQ(TextOf(view->Find("YuanBao"), "NumText"), "50");
    EXPECT_EQ(TextOf(view->Find("Follow"), "NameText"), "钟无眠");
    EXPECT_EQ(TextOf(Level(view, 4), "Lv_Num"), "4级");
    EXPECT_THAT(Texts(Level(view, 3), "Text_Num"), ElementsAre("2300", "23")) << "free, and with the pass";
    EXPECT_FALSE(Sees(Level(view, 3), "Freeze"));
    EXPECT_TRUE(Sees(Level(view, 4), "Freeze"));
    OwnMoney(0, 60);
    EXPECT_EQ(TextOf(view->Find("YuanBao"), "NumText"), "60");
}

TEST_F(Seasons, GiveEachRewardOfAReachedLevelOnce) {
    Tell(3, 0b10);
    Connect();
    Node *view = Open<CombatTrialWnd>()->gameObject(), *rewards = view->Find("BattleRewards");
    Node *free = Level(view, 3)->Find("Free"), *paid = Level(view, 3)->Find("Paid"), *all = rewards->Find("Button");
    EXPECT_TRUE(Sees(view->Find("Tab")->Child(0), "Alert"));
    EXPECT_TRUE(Sees(free, "Ready"));
    EXPECT_FALSE(Sees(paid, "Ready"));
    Click(free);
    const auto first = Asked<C2L_SeasonPassGetCommand>();
    EXPECT_EQ(first.Level, 3);
    EXPECT_EQ(first.RowTag, SeasonController::Free);
    Say<L2C_SeasonPassGetCommand>([](auto& reply) {
        reply.NormalRewardState = 0b1010;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Sees(free, "Taken"));
    EXPECT_FALSE(IsGrey(all));
    Say<L2C_SeasonPassGetCommand>([](auto& reply) { reply.NormalRewardState = 0b1110; });
    EXPECT_TRUE(IsGrey(all));
    EXPECT_FALSE(Sees(view->Find("Tab")->Child(0), "Alert"));

    // The pass brings a second reward for each level.
    EXPECT_TRUE(Sees(rewards, "Lock") && Sees(rewards, "Button_Buy2"));
    Say<L2C_SeasonPassRechargeStateCommand>([](auto& push) { push.RechargeState = 1; });
    Asked<C2L_SeasonPassInfoCommand>();
    EXPECT_FALSE(Sees(rewards, "Lock") || Sees(rewards, "Button_Buy2"));
    EXPECT_FALSE(IsGrey(all));
    FreeButtons();
    Click(paid);
    const auto second = Asked<C2L_SeasonPassGetCommand>();
    EXPECT_EQ(second.Level, 3);
    EXPECT_EQ(second.RowTag, SeasonController::Paid);
    Say<L2C_SeasonPassGetCommand>([](auto& reply) {
        reply.NormalRewardState = 0b1110;
        reply.AdvancedRewardState = 0b1000;
    });
    EXPECT_TRUE(Sees(paid, "Taken"));
    FreeButtons();
    Click(all);
    EXPECT_EQ(Asked<C2L_SeasonPassGetCommand>().Level, 0) << "all of them";
}

TEST_F(Seasons, OpenWithTheRewardsUntilTheyAreOver) {
    Tell(3, 0);
    Node* view = Open<CombatTrialWnd>()->gameObject();
    Click(view->Find("Tab")->Child(1));
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
    Open<CombatTrialWnd>();
    EXPECT_TRUE(Sees(view, "BattleRewards"));
    Tell(4, 0);
    EXPECT_EQ(TextOf(view, "Level_TXT"), "4级");
    Say<L2C_SeasonPassInfoCommand>([](auto& season) { season.RetCode = 1; });
    EXPECT_FALSE(view->ActiveSelf());
}

TEST_F(Seasons, LeadToWhatTheySell) {
    Tell(1, 0);
    Node* view = Open<CombatTrialWnd>()->gameObject();
    const std::pair<const char*, const char*> offers[] = {{"Button_Buy1", "CombatTrialWnd_Buy1"},
                                                          {"Button_Buy2", "CombatTrialWnd_Buy2"}};
    for (const auto& [button, name] : offers) {
        Click(view->Find(button));
        const auto* offer = Game::WindowsMgr().FindWindowByName(name);
        ASSERT_TRUE(offer && Until([offer] { return offer->IsVisible(); })) << name;
        ComeToRest();
        Click(offer->gameObject()->Find("Button_Close"));
        EXPECT_FALSE(offer->IsVisible()) << name;
    }
}

// In the sample tables a season has 30 levels.
TEST_F(Seasons, SellNoLevelAfterTheLast) {
    Tell(29, 0);
    Node* view = Open<CombatTrialWnd>()->gameObject();
    Say<L2C_SeasonPassLvUpCommand>([](auto& reply) {
        reply.Level = 29;
        reply.Exp = 150;
    });
    EXPECT_EQ(TextOf(view, "Exp_Text"), "150/390");
    Say<L2C_SeasonPassLvUpCommand>([](auto& reply) { reply.Level = 30; });
    EXPECT_EQ(TextOf(view, "Exp_Text"), "已满级");
    Click(view->Find("Button_Buy1"));
    EXPECT_FALSE(Shown<CombatTrialWnd_Buy1>());
    EXPECT_THAT(Tips(), ElementsAre("已达到最高等级！"));
}

TEST_F(Seasons, PointToTheNextMilestone) {
    const std::pair<int, const char*> levels[] = {{1, "10级"}, {4, "10级"}, {5, "10级"}, {6, "15级"}, {30, "30级"}};
    for (const auto& [level, milestone] : levels) {
        Tell(level, 0);
        EXPECT_EQ(TextOf(Open<CombatTrialWnd>()->gameObject()->Find("Item3"), "Lv_Num"), milestone) << level;
        Game::WindowsMgr().CloseWindow<CombatTrialWnd>();
    }
}

TEST_F(Seasons, OpenTheMilestoneWhenItIsReached) {
    Tell(6, 0);
    Node* milestone = Open<CombatTrialWnd>()->gameObject()->Find("Item3");
    EXPECT_TRUE(Sees(milestone, "Freeze"));
    Tell(15, 0);
    EXPECT_EQ(TextOf(milestone, "Lv_Num"), "15级");
    EXPECT_FALSE(Sees(milestone, "Freeze"));
}

TEST_F(Seasons, ListTheirGoalsByKind) {
    Say<L2C_SeasonPassInfoCommand>([](auto& season) {
        season.ActId = season.Level = 1;
        season.StartTime = kToday - kDay;
        season.EndTime = kToday + kDay;
        const auto add = [](auto& goals, int id, int count) {
            auto& goal = Records::Add(goals);
            goal.EventId = id;
            goal.EventCount = count;
        };
        add(season.DayEvent, 1, 2);
        add(season.DayEvent, 4, 2);
        add(season.WeekEvent, 5, 12);
        add(season.FightEvent, 9, 30);
    });
    Node* view = Open<CombatTrialWnd>()->gameObject();
    Node *tabs = view->Find("Tab"), *goals = view->Find("Task");
    Click(tabs->Child(1));
    EXPECT_THAT(Texts(goals, "Note"), ElementsAre("每日任务每天刷新。"));
    EXPECT_THAT(Texts(goals, "Type"), ElementsAre("每日任务", "每日任务"));
    EXPECT_THAT(Texts(goals, "TargetText"), ElementsAre("通关副本（2/2）", "收获作物（2/3）"));
    EXPECT_THAT(Texts(goals, "Text_Num"), ElementsAre("40"));
    EXPECT_THAT(Texts(goals, "HadGet"), ElementsAre("已完成"));
    Click(tabs->Child(2));
    EXPECT_THAT(Texts(goals, "Note"), ElementsAre("每周任务每周刷新。"));
    EXPECT_THAT(Texts(goals, "TargetText"), ElementsAre("击败首领（10/10）"));
    Click(tabs->Child(3));
    EXPECT_THAT(Texts(goals, "Type"), ElementsAre("试炼任务"));
    EXPECT_THAT(Texts(goals, "Note"), ElementsAre(""));
    Say<L2C_SeasonPassEventUpdateCommand>([](auto& push) {
        push.SType = Msg::SPT_Type::SeasonPassTaskFight;
        auto& goal = Records::Add(push.FightEvent);
        goal.EventId = 9;
        goal.EventCount = 31;
    });
    EXPECT_THAT(Texts(goals, "TargetText"), ElementsAre("到达40级（31/40）"));
    EXPECT_FALSE(Sees(view, "BattleRewards"));
    Click(tabs->Child(0));
    EXPECT_TRUE(Sees(view, "BattleRewards"));
    EXPECT_FALSE(Sees(view, "Task"));
}

TEST_F(Seasons, SellLevelsUpToTheLast) {
    OwnMoney(0, 500);
    Tell(28, 0);
    Connect();
    const auto* window = Open<CombatTrialWnd_Buy1>();
    Node* view = window->gameObject();
    // Answers the question for a price, and returns the level that was asked for.
    const auto price = [&](int cost) {
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
        const int level = Asked<C2L_SeasonPassLvUpCommand>().Level;
        Say<L2C_SeasonPassLvUpCostCommand>([=](auto& price) { price.Cost = cost; });
        return level;
    };
    EXPECT_EQ(price(100), 29);
    EXPECT_EQ(TextOf(view, "Title"), "升到29级可获得以下奖励");
    EXPECT_EQ(TextOf(view, "CostText"), "100");
    const size_t rewards = CountSeen(view->Find("BagView"), "Image_Icon");
    EXPECT_THAT(Texts(view->Find("BagView"), "Text_Num"), ElementsAre("2"));
    Click(view->Find("Add_Btn"));
    EXPECT_EQ(TextOf(view, "CostText"), "???") << "not known yet";
    EXPECT_EQ(CountSeen(view->Find("BagView"), "Image_Icon"), rewards + 1);
    Click(view->Find("Add_Btn"));
    EXPECT_EQ(price(200), 30) << "there is no higher level";
    Click(view->Find("Button_Mid"));
    EXPECT_EQ(SayYes(), "是否花费200元宝升到30级？");
    const auto bought = Asked<C2L_SeasonPassLvUpCommand>();
    EXPECT_EQ(bought.Level, 30);
    EXPECT_EQ(bought.Tag, 2) << "to buy it: 1 only asks for the price";
    Say<L2C_SeasonPassLvUpCommand>([](auto& reply) { reply.Level = 30; });
    EXPECT_FALSE(window->IsVisible());
    EXPECT_EQ(Season().Level(), 30);
}

TEST_F(Seasons, SellTwoPasses) {
    Tell(1, 0);
    Connect();
    const auto* window = Open<CombatTrialWnd_Buy2>();
    EXPECT_EQ(TextOf(window->gameObject()->Find("Follow"), "NameText"), "钟无眠");
    Node* passes = window->gameObject()->Find("Passes");
    EXPECT_THAT(Texts(passes, "TitleText"), ElementsAre("战令", "典藏战令"));
    EXPECT_EQ(TextOf(passes->Child(0)->Find("Button"), "Text"), "68元");
    EXPECT_EQ(TextOf(passes->Child(1)->Find("Button"), "Text"), "128元");
    EXPECT_THAT(Texts(passes->Child(1)->Find("ItemList"), "Text"),
                ElementsAre("解锁进阶奖励", "直接提升10级", "立即获得500元宝"));
    Click(passes->Child(1)->Find("Button"));
    const auto order = Asked<C2L_RechargeGet>();
    EXPECT_EQ(order.RechargeId, 2);
    EXPECT_EQ(order.RechargeType, 8) << "a pass";
    Say<L2C_SeasonPassRechargeStateCommand>([](auto& push) { push.RechargeState = 1; });
    EXPECT_FALSE(window->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
