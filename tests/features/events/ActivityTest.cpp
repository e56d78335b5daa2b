#include "features/events/Activity.h"

#include "clock/HeartBeatController.h"
#include "features/events/EventFixture.h"
#include "features/events/activities/ActTreeController.h"
#include "features/events/activities/MoneyTreeWnd.h"
#include "features/events/activities/WishingWellWnd.h"
#include "features/events/list/EventListController.h"
#include "features/events/list/EventListWnd.h"
#include "features/guide/FunctionMessageWnd.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/WishingWellCommands.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

constexpr int kModule = 28;  // number of a module that begins anew at midnight

class Activities : public EventFixture {
protected:
    void SetUp() override {
        EventFixture::SetUp();
        Enter(10);
        SetClock(-kHour);
        Hear<Activity::Changed>("changed");
    }
    void TearDown() override {
        Game::ControllerMgr().Reset();  // the clock forgets the test's activities
        EventFixture::TearDown();
    }
    static void SetClock(int64_t fromMidnight) {
        Game::Get<HeartBeatController>().ResetGameTime(kToday + fromMidnight);
        Frame();
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::WishingWell, Build_Child::Subset_0);
    }
    Activity::Options Feast(const std::string& name) {
        return {.ask = [this, name] { asked += name; },
                .dot = {{Build_Bubble::WishingWell}},
                .isReady = [] { return true; },
                .windows = {"FunctionMessageWnd"}};
    }

    std::string asked;
};

TEST_F(Activities, EndWhileTheirWindowIsOpen) {
    Activity well(Feast("a"));
    well.Set(true, kToday - 2 * kHour, kToday);
    EXPECT_TRUE(well.IsOpen());
    EXPECT_TRUE(IsLit());
    const auto* window = Open<FunctionMessageWnd>();
    EXPECT_THAT(Heard(), testing::ElementsAre("changed"));

    SetClock(0);
    EXPECT_FALSE(well.IsOpen());
    EXPECT_FALSE(IsLit());
    EXPECT_FALSE(window->IsVisible());
    EXPECT_EQ(asked, "a");
    EXPECT_THAT(Heard(), testing::ElementsAre("changed"));
}

TEST_F(Activities, AllHearOfTheSameMidnight) {
    Activity tree(Feast("a")), well(Feast("b")), feast({.ask = [this] { asked += "c"; }, .module = kModule}),
        comeback({.ask = [this] { asked += "d"; }, .module = kModule});
    for (int answer = 0; answer < 3; ++answer)
        for (Activity* one : {&tree, &well, &feast, &comeback}) one->Set(true, 0, kToday + (one == &comeback));
    SetClock(kHour / 60);
    std::ranges::sort(asked);
    EXPECT_EQ(asked, "abccdd");  // activities with a module are also asked for at the module's hour
}

TEST_F(Activities, GoByTheLastAnswer) {
    Activity well(Feast("a"));
    well.Set(true, kToday, kToday + 2 * kHour);
    EXPECT_FALSE(well.IsOpen());
    SetClock(0);
    EXPECT_TRUE(well.IsOpen());
    EXPECT_TRUE(IsLit());
    EXPECT_EQ(asked, "a");

    well.Set(true, kToday, kToday + 3 * kHour);
    SetClock(2 * kHour);
    EXPECT_TRUE(well.IsOpen());
    EXPECT_EQ(asked, "a");

    well.Set(true, kToday, kToday + 3 * kHour, 11);
    EXPECT_FALSE(well.IsOpen());
    well.Set(false, kToday, kToday + 3 * kHour);
    EXPECT_FALSE(IsLit());
}

// ---- The money tree

class MoneyTree : public EventFixture {
protected:
    // Tells of three steps, of which the player has paid for two. He has 500 gold.
    static void TellSteps() {
        EnterWith(500, 10);
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
        Say<L2C_ActTreeInfo>([](auto& tree) {
            tree.IsOpen = true;
            tree.Start = kToday - kDay;
            tree.End = kToday + 3 * kDay;
            tree.Level = 10;
            tree.RmbCount = 30;
            for (const auto& [paid, gold] : {std::pair{0, 100}, {6, 200}, {60, 300}}) {
                auto& step = Records::Add(tree.Info);
                step.RmbVal = paid;
                step.GoldNeed = gold;
                step.State = paid < 60;
            }
        });
    }
};

TEST_F(MoneyTree, TakesGoldForOneCard) {
    Connect();
    EnterWith(100);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    Say<L2C_ActTreeInfo>([](auto& tree) {
        tree.IsOpen = true;
        tree.End = kToday + kHour;
        tree.Info = {std::make_shared<Msg::GoldInfo>()};
        tree.Info.front()->GoldNeed = 100;
    });
    engine::Node* view = Open<MoneyTreeWnd>()->gameObject();
    EXPECT_TRUE(view->Find("RemainingTime")->ActiveSelf()) << "it is the last day";
    Unread();
    const auto pick = [&](size_t card) {
        Click(view->Find("MultiplyingPower")->Child(card));
        return Unread().size();
    };
    EXPECT_EQ(pick(1), 0u) << "no gold is in yet";
    Click(view->Find("Button_Input"));
    EXPECT_EQ(pick(1), 1u);
    EXPECT_EQ(pick(2), 0u);
    Say<L2C_ActTreePay>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(pick(2), 1u) << "refused: the gold is still in";
}

TEST_F(MoneyTree, TellsWhatEachStepTakes) {
    TellSteps();
    Node* view = Open<MoneyTreeWnd>()->gameObject();
    EXPECT_FALSE(Sees(view, "RemainingTime"));
    EXPECT_EQ(TextOf(view, "OpeningTime"), "11月14日-11月17日");
    const Node* steps = view->Find("TaskView");
    EXPECT_THAT(Texts(steps, "Text"),
                ElementsAre("可直接投入100元宝", "累计充值6/6，可投入200元宝", "累计充值30/60，可投入300元宝"));
    EXPECT_EQ(CountSeen(steps, "Activate"), 2);
    EXPECT_EQ(CountSeen(steps, "Normal"), 1);
    EXPECT_EQ(TextOf(view, "Price"), "100");
    EXPECT_EQ(TextOf(view, "NumText"), "500");
    OwnMoney(0, 550);
    EXPECT_EQ(TextOf(view, "NumText"), "550");
}

// The cards shine while one can be picked. Then all show what they would have brought, until the next turn.
TEST_F(MoneyTree, UncoversTheCardsOnceATurn) {
    TellSteps();
    Connect();
    Node *view = Open<MoneyTreeWnd>()->gameObject(), *cards = view->Find("MultiplyingPower");
    Asked<C2L_ActTreeInfo>();
    EXPECT_EQ(CountSeen(view, "Shine"), 0);
    Click(view->Find("Button_Input"));
    EXPECT_EQ(CountSeen(view, "Shine"), 5);
    Click(cards->Child(1));
    EXPECT_EQ(Asked<C2L_ActTreePay>().GoldIndex, 1);
    Say<L2C_ActTreePay>([](auto& reply) {
        reply.InfoIdx = reply.GoldIndex = 1;
        reply.Rate = {1.2f, 1.5f, 2, 1.1f, 3};
        reply.Oitem = {Reward(KnownItem::Gold, 150)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_THAT(Texts(cards, "Text"), ElementsAre("1.2倍", "1.5倍", "2倍", "1.1倍", "3倍"));
    EXPECT_EQ(CountSeen(view, "Select"), 1);
    EXPECT_TRUE(Sees(cards->Child(1), "Select"));
    EXPECT_EQ(CountSeen(view, "Shine"), 0);
    EXPECT_EQ(TextOf(view, "Price"), "200");

    Game::WindowsMgr().CloseWindow<MoneyTreeWnd>();
    Open<MoneyTreeWnd>();
    EXPECT_EQ(CountSeen(view, "Front"), 0) << "a new turn";
    Click(view->Find("Button_Input"));
    EXPECT_EQ(CountSeen(view, "Front"), 0) << "the cards lie covered again";
    EXPECT_EQ(CountSeen(view, "Shine"), 5);
    EXPECT_TRUE(IsGrey(view->Find("Button_Input")));
    Game::WindowsMgr().CloseWindow<MoneyTreeWnd>();
    Open<MoneyTreeWnd>();
    EXPECT_EQ(CountSeen(view, "Shine") + CountSeen(view, "Front"), 0) << "nothing is in yet";
    EXPECT_FALSE(IsGrey(view->Find("Button_Input")));
}

TEST_F(MoneyTree, RestsUntilMoreIsPaid) {
    Connect();
    EnterWith(500, 10);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    const auto tell = [](int paid, int payable) {
        Say<L2C_ActTreeInfo>([=](auto& tree) {
            tree.IsOpen = true;
            tree.End = kToday + kDay;
            tree.Level = 11;
            tree.RmbCount = paid;
            tree.InfoIdx = payable;
            for (const int needed : {6, 60}) {
                auto& step = Records::Add(tree.Info);
                step.RmbVal = needed;
                step.GoldNeed = needed * 10;
                step.State = paid >= needed;
            }
        });
    };
    tell(6, -1);
    const Activity& tree = Game::Get<ActTreeController>().GetActivity();
    EXPECT_FALSE(tree.IsOpen());
    Hear<Activity::Changed>("changed");
    ReachLevel(11);
    EXPECT_THAT(Heard(), ElementsAre("changed")) << "it opens at level 11";
    EXPECT_FALSE(tree.IsCalling());

    Asked<C2L_RechargeLimitGiftInfoCmd>();  // some levels bring an offer
    Node* view = Open<MoneyTreeWnd>()->gameObject();
    Asked<C2L_ActTreeInfo>();
    EXPECT_TRUE(IsGrey(view->Find("Button_Input")));
    EXPECT_EQ(TextOf(view, "Price"), "600") << "the next step's";
    tell(60, 1);
    EXPECT_FALSE(IsGrey(view->Find("Button_Input")));
    EXPECT_EQ(CountSeen(view->Find("TaskView"), "Activate"), 2);
    EXPECT_TRUE(tree.IsCalling());
    Click(view->Find("Button_Input"));
    EXPECT_THAT(Tips(), ElementsAre("货币不足，无法购买！"));
    tell(60, -1);
    EXPECT_FALSE(Sees(view, "Button_Input")) << "all was put in";
    Say<L2C_ActTreeRefreshNotify>();
    Asked<C2L_ActTreeInfo>();
}

TEST_F(MoneyTree, TellsItsRules) {
    TellSteps();
    Node* view = Open<MoneyTreeWnd>()->gameObject();
    EXPECT_FALSE(Sees(view, "Message"));
    Click(view->Find("Button_Ruie"));
    EXPECT_THAT(Texts(view->Find("Message"), "Desc_Text"), ElementsAre(testing::StartsWith("活动期间累计充值")));
    Click(view->Find("bgmask"));
    EXPECT_FALSE(Sees(view, "Message"));
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
}

TEST_F(MoneyTree, NamesTheLastWinnerFirst) {
    Enter(10);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    Say<L2C_ActTreeInfo>([](auto& tree) {
        tree.IsOpen = true;
        tree.End = kToday + kHour;
    });
    const auto tell = [](const std::vector<std::string>& names) {
        Say<L2C_ActTreeRecord>([&](auto& push) {
            for (const auto& name : names) {
                auto& line = Records::Add(push.Record);
                line.Name = name;
                line.Goldnum = 100;
                line.Rate = 1.5;
                line.GoldAdd = 150;
            }
        });
    };
    tell({"阿雾"});
    const auto* window = Open<MoneyTreeWnd>();
    EXPECT_EQ(TextOf(window, "NoticeText"), "阿雾投入100元宝，摇中1.5倍，获得150元宝！\n");
    tell({"阿雾", "老秦"});
    EXPECT_EQ(TextOf(window, "NoticeText"),
              "老秦投入100元宝，摇中1.5倍，获得150元宝！\n阿雾投入100元宝，摇中1.5倍，获得150元宝！\n");
}

// ---- The wishing well

using Well = EventFixture;

TEST_F(Well, GrantsEachWishOnce) {
    Connect();
    EnterWith(100);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    const auto tell = [](int granted, int price) {
        Say<L2C_ActWishInfo>([=](auto& info) {
            info.IsOpen = true;
            info.End = kToday + kDay;
            for (int id = 1; id <= granted; ++id) info.WishId.push_back(id);
            info.Cost = std::make_shared<Msg::WishCost>();
            info.Cost->ItemId = KnownItem::Gold;
            info.Cost->Cost = price;
        });
    };
    tell(2, 50);
    Node* view = Open<WishingWellWnd>()->gameObject();
    EXPECT_THAT(Texts(view->Find("Group1"), "Text_Num"), ElementsAre("5000", "10", "10", "2"));
    EXPECT_THAT(Texts(view->Find("Group3"), "Text_Num"), ElementsAre("2", "3", "2", "2"));
    const auto granted = [view](const char* group) { return CountSeen(view->Find(group), "Get"); };
    EXPECT_EQ(granted("Group1"), 2);
    EXPECT_EQ(granted("Group2"), 0);
    EXPECT_EQ(TextOf(view->Find("Cost"), "Num"), "100/50");
    EXPECT_THAT(Texts(view->Find("Side"), "Time"), ElementsAre("1月1日-11月15日", "活动期间每个愿望只能实现一次"));

    Click(view->Find("Button_Buy"));
    EXPECT_EQ(SayYes(), "是否花费50元宝许愿一次？");
    Asked<C2L_ActWishOpt>();
    Say<L2C_ActWishOpt>([](auto& reply) {
        reply.WishId = 6;
        reply.Oitem = {Reward(109003, 5)};
        reply.Cost = std::make_shared<Msg::WishCost>();
        reply.Cost->ItemId = KnownItem::Gold;
        reply.Cost->Cost = 200;
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Sees(view->Find("Group2")->Find("Items")->Child(1), "Get"));
    EXPECT_EQ(granted("Group1") + granted("Group2"), 3);
    EXPECT_THAT(TextOf(view->Find("Cost"), "Num"), testing::HasSubstr("/200"));
    FreeButtons();
    Click(view->Find("Button_Buy"));
    EXPECT_THAT(Tips(), ElementsAre("所需道具不足"));

    tell(15, 50);
    EXPECT_TRUE(Sees(view, "Cost"));
    EXPECT_FALSE(IsGrey(view->Find("Button_Buy")));
    tell(16, 50);
    EXPECT_FALSE(Sees(view, "Cost"));
    EXPECT_TRUE(IsGrey(view->Find("Button_Buy")));
    Click(view->Find("CC")->Find("Close"));
    EXPECT_FALSE(view->ActiveSelf());

    tell(2, 50);
    Open<WishingWellWnd>();
    Click(view->Find("Button_Buy"));
    EXPECT_TRUE(BoxWnd::Open());
    Say<L2C_ActWishInfo>();
    EXPECT_FALSE(view->ActiveSelf() || BoxWnd::Open()) << "nobody can wish any more";
}

// ---- The list of events

using EventList = EventFixture;

TEST_F(EventList, OffersWhatIsOpenNow) {
    Enter(10);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    const auto& list = Game::Get<EventListController>();
    EXPECT_FALSE(list.IsActivity());
    Say<L2C_ActTreeInfo>([](auto& tree) {
        tree.IsOpen = true;
        tree.End = kToday + kDay;
    });
    EXPECT_TRUE(list.IsActivity());
    Node* view = Open<EventListWnd>()->gameObject();
    EXPECT_THAT(Texts(view->Find("ButtonList"), "Label"), ElementsAre("摇钱树"));
    EXPECT_EQ(CountSeen(view, "Alert"), 0);
    const auto isMarked = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::EventList, Build_Child::Subset_0);
    };
    EXPECT_FALSE(isMarked());
    Say<L2C_ActTreeInfo>([](auto& tree) {
        tree.IsOpen = true;
        tree.End = kToday + kDay;
        Records::Add(tree.Info);
    });
    EXPECT_TRUE(Sees(view->Find("Button_MoneyTree"), "Alert") && isMarked()) << "gold can be put in";
    Say<L2C_ActWishInfo>([](auto& well) {
        well.IsOpen = true;
        well.End = kToday + kDay;
    });
    EXPECT_THAT(Texts(view->Find("ButtonList"), "Label"), ElementsAre("摇钱树", "许愿井"));
    Click(view->Find("Button_WishingWell"));
    EXPECT_FALSE(view->ActiveSelf());
    EXPECT_TRUE(Shown<WishingWellWnd>());
    Game::ControllerMgr().Reset();
    EXPECT_FALSE(list.IsActivity()) << "the next character's events are not known yet";
}

}  // namespace

}  // namespace VurHotfixRunTime
