#include "clock/HeartBeatController.h"
#include "engine/ui/RecyclingList.h"
#include "features/Items.h"
#include "features/events/WelfareFixture.h"
#include "features/events/welfare/LevelRewardController.h"
#include "features/events/welfare/OnlineRewardController.h"
#include "features/events/welfare/SignController.h"
#include "features/events/welfare/WelfareWnd_CDKEY.h"
#include "features/events/welfare/WelfareWnd_DailyCheck.h"
#include "features/events/welfare/WelfareWnd_DailySurprise.h"
#include "features/events/welfare/WelfareWnd_Invest.h"
#include "features/events/welfare/WelfareWnd_LevelReward.h"
#include "features/events/welfare/WelfareWnd_LimitGift.h"
#include "features/events/welfare/WelfareWnd_OnlineReward.h"
#include "features/events/welfare/WelfareWnd_Supply.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWnd.h"
#include "framework/Records.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/CDKEYCommands.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/SignCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Events.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;

class Welfare : public WelfareFixture {
protected:
    static void TellSign(int days, bool waits, int retCode = 0) {
        Say<L2C_RspSignInfo>([=](auto& sign) {
            sign.RetCode = retCode;
            sign.Days = days;
            sign.DayCount = days + 30;
            sign.IsSign = waits;
            sign.CurDay = days + 1;
        });
    }
    static void TellPayments(int64_t end) {
        Say<L2C_RechargeCountReward>([end](auto& info) {
            info.IsShow = true;
            info.Id = info.StateIdx = 1;
            info.State.assign(6, 0);
            info.EndTime = end - int64_t{8} * 3'600'000;  // the server sends this time in true UTC
        });
    }
    // Tells of payments of 35 yuan: the first chest is open, the second and the free one can be opened.
    static void TellChests() {
        Say<L2C_RechargeCountReward>([](auto& info) {
            info.IsShow = true;
            info.Id = 1;
            info.StateIdx = 3;
            info.HadRecharge = 3500;
            info.State = {2, 1, 0, 0, 0, 0};
            info.EndTime = HeartBeatController::MSecond();
            info.FreeReward = std::make_shared<Msg::RechargeCountBox>();
            info.FreeReward->Idx = 2;
            info.FreeReward->State = 1;
        });
    }
};

// ---- Signing in

TEST_F(Welfare, GreetsThePlayerOnceWhileASignInWaits) {
    auto& sign = Game::Get<SignController>();
    TellSign(8, false);
    sign.OpenSign();
    EXPECT_FALSE(Shown<WelfareWnd>());
    TellSign(8, true);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_0));
    sign.OpenSign();
    EXPECT_TRUE(Shown<WelfareWnd>());
    sign.OpenSign();
    EXPECT_FALSE(Shown<WelfareWnd>());
    TellSign(0, false, 5);
    EXPECT_TRUE(sign.IsSign) << "a refusal changes nothing";
    TellSign(9, false);
    EXPECT_FALSE(IsMarked(Build_Child::Subset_0));
}

TEST_F(Welfare, ListsEveryDayOfTheMonth) {
    Connect();
    TellSign(8, true);
    Node* page = OpenPage<WelfareWnd_DailyCheck>(0);
    const auto* days = page->Find("RewardList")->Get<engine::RecyclingList>();
    EXPECT_EQ(days->Count(), 29) << "a leap year";
    EXPECT_EQ(TextOf(page, "MonthNum"), "本月已签到8天");
    EXPECT_EQ(TextOf(page->Find("CheckNum"), "Text"), "累计签到38次");
    const struct {
        int day;
        bool taken, waits;
    } cases[] = {{8, true, false}, {9, false, true}, {10, false, false}};
    for (const auto& one : cases) {
        Node* cell = days->CellAt(one.day - 1);
        EXPECT_EQ(Sees(cell, "HadCheck"), one.taken) << one.day;
        EXPECT_EQ(Sees(cell, "Now"), one.waits) << one.day;
    }
    EXPECT_EQ(TextOf(page, "MonthText"), "2月");
    EXPECT_EQ(TextOf(page, "TimeText"), "距月底还有19天");
    EXPECT_EQ(TextOf(days->CellAt(6), "Day_Num"), "第7天");
    const auto glows = [days] { return days->CellAt(8)->Find("E_ui_claim_glow(Clone)") != nullptr; };
    EXPECT_TRUE(Until(glows));
    Click(days->CellAt(8)->Find("Item"));
    Asked<C2L_SignIn>();
    Say<L2C_RspSignObtainItem>([](auto& reply) { reply.Oitem = {Reward(101001)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Asked<C2L_ReqSignInfo>();
    TellSign(9, false);
    EXPECT_TRUE(Sees(days->CellAt(8), "HadCheck"));
    EXPECT_FALSE(glows());
}

TEST_F(Welfare, OpensTheMonthAtTheDayToSign) {
    TellSign(26, true);
    Node* page = OpenPage<WelfareWnd_DailyCheck>(0);
    const auto* days = page->Find("RewardList")->Get<engine::RecyclingList>();
    EXPECT_TRUE(days->CellAt(26));
    EXPECT_FALSE(days->CellAt(0));
    page->Find("RewardList")->Get<engine::ScrollView>()->ScrollToTop();
    Frame();
    Frame();
    EXPECT_EQ(TextOf(days->CellAt(0), "Text_Name"), "铜币");
    EXPECT_EQ(TextOf(days->CellAt(1), "Text_Name"), "精铁");
}

// ---- Rewards for levels

TEST_F(Welfare, LevelsBringEachRewardOnce) {
    const auto tell = [](int taken) {
        Say<L2C_LevelRewardInfoCommand>([taken](auto& reply) {
            for (const auto& row : LevelRewardBaseManager::instance().Rows()) {
                auto& info = Records::Add(reply.Info);
                info.Tid = row.ID;
                info.State = row.ID <= taken;
            }
        });
    };
    const auto state = [](int id) {
        return Game::Get<LevelRewardController>().StateOf(*LevelRewardBaseManager::instance().Find(id));
    };
    tell(5);
    EXPECT_EQ(state(5), EClaim::Taken);
    EXPECT_EQ(state(6), EClaim::Ready) << "level 20";
    EXPECT_EQ(state(7), EClaim::NotYet);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_1));
    for (const int retCode : {1, 0}) {
        Say<L2C_LevelRewardGetCommand>([retCode](auto& reply) {
            reply.RetCode = retCode;
            reply.Info = std::make_shared<Msg::LvRewardInfo>();
            reply.Info->Tid = 6;
            reply.Info->State = 1;
            reply.Oitem = {Reward(101001)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        EXPECT_EQ(IsMarked(Build_Child::Subset_1), retCode != 0);
    }
    tell(7);
    EXPECT_EQ(state(7), EClaim::Taken) << "the last answer counts";
    const auto* list = OpenPage<WelfareWnd_LevelReward>(1)->Find("RewardView")->Get<engine::RecyclingList>();
    EXPECT_TRUE(list->CellAt(7)) << "the page opens at the first reward not taken yet";
    tell(5);
    Connect();
    EXPECT_TRUE(Sees(list->CellAt(5), "Button_Reward"));
    EXPECT_FALSE(Sees(list->CellAt(5), "LvBefore"));
    EXPECT_TRUE(Sees(list->CellAt(6), "LvBefore"));
    EXPECT_EQ(TextOf(list->CellAt(6), "ActNameText"), "25级");
    Click(list->CellAt(5)->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_LevelRewardGetCommand>().Tid, 6);
    tell(6);
    EXPECT_FALSE(IsMarked(Build_Child::Subset_1));
    ReachLevel(25);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_1)) << "he has risen to the next reward";
    EXPECT_TRUE(Sees(list->CellAt(6), "Button_Reward"));
}

// ---- Rewards for time online

class OnlineTime : public Welfare {
protected:
    static OnlineRewardController& Mine() { return Game::Get<OnlineRewardController>(); }
    static void Tell(const std::vector<int>& states, int seconds) {
        Say<L2C_OnlineRewardInfoCommand>([&](auto& reply) {
            reply.RewardState = states;
            reply.OnlineTime = int64_t{seconds} * 1000;
            reply.LoginTime = HeartBeatController::MSecond();
        });
    }
};

TEST_F(OnlineTime, CountsDownToTheNextReward) {
    const struct {
        std::vector<int> states;
        int seconds;
        const char* left;
        bool waits, isFull;
    } cases[] = {
        {{2, 2, 0, 0, 0, 0}, 1140, "01:00", false, false}, {{2, 2, 1, 0, 0, 0}, 1300, "18:20", true, false},
        {{2, 2, 2, 2, 2, 0}, 3295, "65:05", false, false}, {{2, 2, 2, 2, 2, 1}, 9000, "00:00", true, false},
        {{2, 2, 2, 2, 2, 2}, 9000, "00:00", false, true},
    };
    for (const auto& one : cases) {
        Tell(one.states, one.seconds);
        EXPECT_EQ(Mine().TimeToNext(), one.left);
        EXPECT_EQ(Mine().UnclaimedReward(), one.waits);
        EXPECT_EQ(IsMarked(Build_Child::Subset_2), one.waits);
        EXPECT_EQ(Mine().FullReward(), one.isFull);
    }
}

// The bar reaches each reward's place when the reward is due: here it is nine tenths of the way from the second, which
// stands at a quarter of the bar, to the third at three eighths.
TEST_F(OnlineTime, FillsTheBarUpToTheNextReward) {
    Tell({2, 1, 0, 0, 0, 0}, 1140);
    Node* page = OpenPage<WelfareWnd_OnlineReward>(2);
    EXPECT_NEAR(page->Find("Bar")->Get<engine::Image>()->FillAmount(), 0.3625f, 0.005f);
    Tell({2, 2, 0, 0, 0, 0}, 1140);
    Frame();
    EXPECT_TRUE(Sees(page, "LaterAvailable"));
    EXPECT_FALSE(Sees(page, "CanReceive"));
    EXPECT_EQ(TextOf(page, "TimeText"), "01:00");
    Tell({0, 0, 0, 0, 0, 0}, 150);
    EXPECT_NEAR(page->Find("Bar")->Get<engine::Image>()->FillAmount(), 0.0625f, 0.005f);
    EXPECT_TRUE(Sees(page, "LaterAvailable"));
}

TEST_F(OnlineTime, MarksWhatWaitsAndWhatWasTaken) {
    Connect();
    Tell({2, 1, 0, 0, 0, 0}, 700);
    Node *page = OpenPage<WelfareWnd_OnlineReward>(2), *rewards = page->Find("RewardItems");
    EXPECT_TRUE(Sees(page, "CanReceive") && Sees(page, "Aureole"));
    EXPECT_FALSE(Sees(page, "LaterAvailable"));
    EXPECT_EQ(CountSeen(rewards, "Point"), 2);
    EXPECT_EQ(CountSeen(rewards, "Out"), 1);
    EXPECT_EQ(CountSeen(rewards, "RewardTips"), 1);
    EXPECT_THAT(Texts(rewards, "Time"),
                testing::ElementsAre("5分钟", "10分钟", "20分钟", "40分钟", "60分钟", "120分钟"));
    Click(rewards->Child(1));
    EXPECT_EQ(Asked<C2L_OnlineRewardGetCommand>().Index, 1);
    Say<L2C_OnlineRewardGetCommand>([](auto& reply) {
        reply.Index = 1;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(CountSeen(rewards, "Out"), 2);
    EXPECT_EQ(CountSeen(rewards, "RewardTips"), 0);
    EXPECT_TRUE(Sees(page, "LaterAvailable"));
    EXPECT_FALSE(Sees(page, "CanReceive") || Sees(page, "Aureole"));
    Tell({2, 2, 2, 2, 2, 2}, 9000);
    EXPECT_TRUE(Sees(page->Find("CC")->Child(1), "Text"));
    EXPECT_FALSE(Sees(page, "LaterAvailable"));
    Tell({1, 1, 0, 0, 0, 0}, 700);
    FreeButtons();
    Click(page->Find("Bg2"));
    Asked<C2L_OnlineRewardGetAllCommand>();
    Say<L2C_OnlineRewardGetAllCommand>([](auto& reply) {
        reply.Index = {0, 1};
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(CountSeen(rewards, "Out"), 2);
}

TEST_F(OnlineTime, AsksOnceWhenARewardIsDue) {
    Connect();
    Tell({0, 0, 0, 0, 0, 0}, 300);
    for (int second = 0; second < 9; ++second) Frame(1);
    Asked<C2L_OnlineRewardInfoCommand>();
    Tell({1, 0, 0, 0, 0, 0}, 301);
    Frame(10);
    Mine().ReqOnlineRewardGet(0);
    EXPECT_EQ(Asked<C2L_OnlineRewardGetCommand>().Index, 0);
    Say<L2C_OnlineRewardGetAllCommand>([](auto& reply) { reply.Index = {0, 99}; });
    EXPECT_EQ(Mine().StateOf(0), EClaim::Taken);
    EXPECT_EQ(Mine().StateOf(1), EClaim::NotYet);
}

// ---- Meals, plans, and rewards for payments and points

TEST_F(Welfare, AMealIsServedAtItsHour) {
    Connect();
    Say<L2C_PowerReturnInfo>([](auto& meals) { meals.State = {2, 1, 0}; });
    Node* page = OpenPage<WelfareWnd_Supply>(3);
    const std::pair<const char*, const char*> cases[] = {
        {"Breakfast", "Eaten"}, {"Lunch", "Jiaozi"}, {"Dinner", "Lid"}};
    for (const auto& [meal, sight] : cases)
        for (const char* other : {"Eaten", "Jiaozi", "Lid"})
            EXPECT_EQ(Sees(page->Find(meal), other), std::string_view(sight) == other) << meal << " " << other;
    EXPECT_EQ(CountSeen(page, "Ready"), 1);
    EXPECT_TRUE(Sees(page->Find("Lunch"), "Ready"));
    EXPECT_THAT(Texts(page, "Time"), testing::ElementsAre("7:00 - 10:00", "12:00 - 14:00", "18:00 - 21:00"));
    EXPECT_THAT(Texts(page, "Tili"), testing::ElementsAre("+2", "+2", "+2"));
    Asked<C2L_PowerReturnInfo>();
    const auto steams = [page](const char* meal) { return page->Find(meal)->Find("Effect")->ChildCount() > 0; };
    EXPECT_TRUE(Until([&] { return steams("Lunch"); }));
    Click(page->Find("Dinner")->Find("Dish"));
    Click(page->Find("Lunch")->Find("Dish"));
    EXPECT_EQ(Asked<C2L_PowerReturnGet>().Index, 1);
    Say<L2C_PowerReturnGet>([](auto& reply) { reply.Index = 1; });
    EXPECT_TRUE(Sees(page->Find("Lunch"), "Eaten"));
    EXPECT_EQ(CountSeen(page, "Ready"), 0);
    EXPECT_FALSE(steams("Lunch"));
    Say<L2C_PowerReturnInfo>([](auto& meals) { meals.State = {2, 2, 1}; });
    EXPECT_TRUE(Sees(page->Find("Dinner"), "Jiaozi")) << "its hour has come";
}

TEST_F(Welfare, APlanIsBoughtOnceAndPaysDayByDay) {
    Connect();
    const auto tell = [](const std::vector<int>& taken, int daily = 0, int hoursAgo = 25) {
        Say<L2C_InvestInfo>([&](auto& info) {
            info.IsShow = true;
            auto& plan = Records::Add(info.Invest);
            plan.Id = 1;
            plan.StartTime = (HeartBeatController::Second() - hoursAgo * 3600) * 1000;
            plan.State = taken;
            plan.DayRewaredState = daily;
        });
    };
    tell({1, 0, 0, 0, 0, 0, 0});
    Node* page = OpenPage<WelfareWnd_Invest>(7);
    Node *villa = page->Find("Villa"), *mine = page->Find("Mine");
    EXPECT_FALSE(Sees(villa, "Button_Buy") || Sees(mine, "Profit"));
    EXPECT_TRUE(Sees(villa, "Profit") && Sees(mine, "Button_Buy"));
    EXPECT_EQ(TextOf(mine->Find("Button_Buy"), "Text"), "198元");
    EXPECT_EQ(TextOf(villa->Find("Day2"), "Text_Num"), "330");
    EXPECT_EQ(TextOf(mine->Find("Day7"), "Text_Num"), "1120");
    const auto glows = [villa](const char* day) { return villa->Find(day)->Find("Ready")->ChildCount() > 0; };
    EXPECT_TRUE(Until([&] { return glows("Day2"); }));
    EXPECT_FALSE(glows("Day1") || glows("Day3"));
    EXPECT_TRUE(Sees(villa->Find("Day1"), "Taken"));
    EXPECT_TRUE(Sees(villa->Find("Day2"), "Ready"));
    EXPECT_THAT(TextOf(villa->Find("Day3"), "Wait"), testing::AnyOf("23:00:00", testing::StartsWith("22:59:")));
    EXPECT_FALSE(Sees(villa->Find("Day4"), "Wait"));

    Asked<C2L_InvestInfo>();
    Click(mine->Find("Button_Buy"));
    const auto order = Asked<C2L_RechargeGet>();
    EXPECT_EQ(order.RechargeId, 2);
    EXPECT_EQ(order.RechargeType, 4) << "a plan";
    Click(villa->Find("Day3"));
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
    page = OpenPage<WelfareWnd_Invest>(7);
    Asked<C2L_InvestInfo>();
    Click(villa->Find("Day2"));
    EXPECT_EQ(Asked<C2L_InvestGet>().StateIdx, 1);

    tell({1, 1, 0, 0, 0, 0, 0});
    EXPECT_EQ(villa->Find("Day2")->SiblingIndex(), 6) << "what was taken goes to the end";
    EXPECT_FALSE(glows("Day2"));
    EXPECT_FALSE(Sees(villa, "Extra"));
    tell({1, 1, 0, 0, 0, 0, 0}, 0, 49);
    EXPECT_TRUE(Sees(villa->Find("Day3"), "Ready") && Sees(villa->Find("Day4"), "Wait")) << "a day later";
    EXPECT_FALSE(Sees(villa->Find("Day3"), "Wait"));
    tell({1, 1, 1, 1, 1, 1, 1}, 1);
    Click(villa->Find("Extra"));
    EXPECT_EQ(Asked<C2L_InvestGetDayReward>().Id, 1);
    tell({});
    EXPECT_TRUE(Sees(villa->Find("Day1"), "Ready")) << "nothing was taken yet";
    EXPECT_FALSE(Sees(villa, "Extra"));
}

TEST_F(Welfare, WhatIsOverCountsNoMore) {
    TellPayments(HeartBeatController::MSecond() + 90'000);
    Node* page = OpenPage<WelfareWnd_DailySurprise>(5);
    EXPECT_EQ(TextOf(page, "TimeText").substr(0, 6), "00:01:");
    TellPayments(HeartBeatController::MSecond() - 90'000);
    EXPECT_FALSE(Sees(page, "TimeText") || Sees(page, "Button_Mid"));
}

TEST_F(Welfare, ALockedChestSaysWhatPaymentsHaveToReach) {
    TellPayments(HeartBeatController::MSecond() + 90'000);
    Node* page = OpenPage<WelfareWnd_DailySurprise>(5);
    EXPECT_EQ(TextOf(page->Find("Day2"), "Caption"), "30元");
    Click(page->Find("Day2"));
    EXPECT_EQ(TextOf(page->Find("ItemDetails"), "Text"), "累计充值30元后可领取");
}

TEST_F(Welfare, EachChestTellsWhatItHolds) {
    TellChests();
    Node *page = OpenPage<WelfareWnd_DailySurprise>(5), *details = page->Find("ItemDetails");
    EXPECT_EQ(TextOf(page, "Progress"), "已充值35元，再充值63元即可领取奖励");
    EXPECT_EQ(TextOf(page->Find("DailyItem"), "Text_Num"), "40");
    EXPECT_EQ(TextOf(page->Find("FreeSurprise"), "Text_Num"), "2000");
    EXPECT_THAT(Texts(page->Find("GiftBox"), "Caption"),
                testing::ElementsAre("距离结束", "6元", "30元", "98元", "198元", "328元"));
    EXPECT_TRUE(Sees(page, "Button_Mid"));
    const struct {
        const char *chest, *title;
        std::vector<std::string> counts;
        bool isTaken;
    } chests[] = {{"Day1", "第1天", {"60", "5000"}, true}, {"Day3", "第3天", {"5", "5"}, false}};
    for (const auto& chest : chests) {
        Click(page->Find(chest.chest));
        EXPECT_EQ(TextOf(details, "TitleText"), chest.title);
        EXPECT_EQ(Texts(details, "Text_Num"), chest.counts) << chest.title;
        EXPECT_EQ(Sees(details, "Get"), chest.isTaken) << chest.title;
        EXPECT_EQ(Sees(details, "Text"), !chest.isTaken) << chest.title;
        Click(details->Find("Button_Close"));
        EXPECT_FALSE(details->ActiveSelf());
    }
    const std::pair<const char*, std::string> others[] = {{"DailyItem", "充值奖励 累计充值98元后可领取"},
                                                          {"SuperRewards", "终极奖励 累计充值328元后可领取"}};
    for (const auto& [place, words] : others) {
        Click(page->Find(place));
        EXPECT_EQ(TextOf(details, "TitleText") + " " + TextOf(details, "Text"), words);
        Click(details->Find("Button_Close"));
        Frame(1);  // a second touch of the same place at once would count as the first one's
    }
}

TEST_F(Welfare, ChestsAreOpenedOneByOne) {
    TellChests();
    Connect();
    Node* page = OpenPage<WelfareWnd_DailySurprise>(5);
    Asked<C2L_RechargeCountReward>();
    Click(page->Find("FreeSurprise"));
    const auto free = Asked<C2L_RechargeCountRewardGet>();
    EXPECT_EQ(free.Type, Msg::RechargeCountType::FreeReward);
    EXPECT_EQ(free.Index, 2);
    FreeButtons();
    Click(page->Find("Day2"));
    const auto chest = Asked<C2L_RechargeCountRewardGet>();
    EXPECT_EQ(chest.Type, Msg::RechargeCountType::CountReward);
    EXPECT_EQ(chest.Index, 1);
    Say<L2C_RechargeCountReward>([](auto& info) {
        info.IsShow = true;
        info.Id = 1;
        info.StateIdx = 6;
        info.State.assign(6, 2);
        info.EndTime = HeartBeatController::MSecond();
    });
    EXPECT_EQ(TextOf(page, "Progress"), "已完成");
    EXPECT_TRUE(Sees(page->Find("DailyItem"), "Taken"));
    EXPECT_EQ(CountSeen(page->Find("GiftBox"), "Open"), 5);
    Click(page->Find("Button_Mid"));
    EXPECT_FALSE(page->ActiveInHierarchy());
    EXPECT_TRUE(Shown<RechargeWnd>());
}

TEST_F(Welfare, PacksAreLimited) {
    Connect();
    const auto tell = [](int free, int second, int third) {
        Say<L2C_RechargeStoreInfo>([=](auto& packs) {
            for (const auto& [id, bought] : {std::pair{1, free}, {2, second}, {3, third}}) {
                auto& pack = Records::Add(packs.Grid);
                pack.Id = id;
                pack.Count = bought;
            }
        });
    };
    tell(0, 1, 1);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_7));
    Node *page = OpenPage<WelfareWnd_LimitGift>(8), *packs = page->Find("GiftView");
    Asked<C2L_RechargeStoreInfo>();
    const auto pack = [packs](int place) { return packs->Get<engine::RecyclingList>()->CellAt(place); };
    EXPECT_THAT(Texts(packs, "LimitText"), testing::ElementsAre("剩余1/1次", "剩余0/1次", "剩余1/2次", "剩余3/3次"));
    EXPECT_THAT(Texts(packs, "Text_Num"), testing::ElementsAre("1000", "", "30", "10", "100", "2", "500", "5", "3"));
    EXPECT_EQ(CountSeen(packs, "DailyBg"), 1);
    EXPECT_EQ(CountSeen(packs, "OtherBg"), 3);
    EXPECT_TRUE(Sees(pack(0), "Button_Free") && Sees(pack(1), "HadGet") && Sees(pack(2), "Button_Buy"));
    EXPECT_FALSE(Sees(pack(0), "HadGet") || Sees(pack(1), "Button_Buy") || Sees(pack(2), "Button_Free"));
    EXPECT_EQ(TextOf(pack(2)->Find("Button_Buy"), "Text"), "6元");
    EXPECT_EQ(TextOf(pack(3)->Find("Button_Buy"), "Text"), "30元");
    Click(pack(2)->Find("Button_Buy"));
    const auto order = Asked<C2L_RechargeGet>();
    EXPECT_EQ(order.RechargeId, 3);
    EXPECT_EQ(order.RechargeType, 9) << "a pack";
    Click(pack(0)->Find("Button_Free"));
    Asked<C2L_RechargeStoreGetFree>();
    tell(1, 1, 2);
    EXPECT_TRUE(Sees(pack(0), "HadGet") && Sees(pack(2), "HadGet"));
    EXPECT_FALSE(Sees(pack(0), "Button_Free") || Sees(pack(2), "Button_Buy"));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_7));
}

TEST_F(Welfare, PointsCallWhileAGoalOrAChestWaits) {
    const struct {
        int goal, score, chest;
        bool calls;
    } cases[] = {{0, 10, 0, false}, {1, 10, 0, true}, {2, 10, 0, false},
                 {2, 20, 0, false}, {2, 20, 1, true}, {2, 20, 2, false}};
    for (const auto& one : cases) {
        Say<L2C_ActIntergralInfo>([&](auto& info) {
            info.ActEvent = std::make_shared<Msg::ActEvent>();
            info.ActEvent->EndTime = HeartBeatController::MSecond() + 1000;
            auto& chest = Records::Add(info.ActEvent->Reward);
            chest.RewardScore = 20;
            chest.RewardState = one.chest;
            auto& goal = Records::Add(info.Event);
            goal.EventType = 1;
            goal.State = one.goal;
            info.Score = one.score;
        });
        EXPECT_EQ(IsMarked(Build_Child::Subset_4), one.calls) << one.goal << one.score << one.chest;
    }
}

// ---- The window and its tabs

TEST_F(Welfare, OpensWhereSomethingIsOpen) {
    EXPECT_EQ(Open<WelfareWnd>(2)->CurrentTabIndex(), 2);
    Game::WindowsMgr().CloseWindow<WelfareWnd>();
    EXPECT_EQ(Open<WelfareWnd>()->CurrentTabIndex(), 0);
    Game::WindowsMgr().CloseWindow<WelfareWnd>();
    ReachTask(101);
    EXPECT_EQ(Open<WelfareWnd>()->CurrentTabIndex(), 1) << "nobody signs in yet";
}

TEST_F(Welfare, ShowsAPageAsSoonAsItsEventBegins) {
    const auto* window = Open<WelfareWnd>();
    Node* tabs = window->gameObject()->Find("Tab");
    const std::vector<std::string> usual = Texts(tabs, "Text");
    EXPECT_THAT(usual, testing::Not(testing::Contains("限时特卖")));
    const auto tell = [](bool isOpen) {
        Say<L2C_ActStoreInfo>([isOpen](auto& sale) {
            sale.IsOpen = isOpen;
            sale.End = HeartBeatController::MSecond() + 100'000;
        });
        Frame(1.1f);
    };
    tell(true);
    EXPECT_THAT(Texts(tabs, "Text"), testing::Contains("限时特卖"));
    Click(tabs->Child(1));
    EXPECT_EQ(window->CurrentTabIndex(), 1);
    tell(false);
    EXPECT_EQ(Texts(tabs, "Text"), usual);
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible());
}

// At midnight the client asks for everything that begins anew.
TEST_F(Welfare, BeginsANewDay) {
    constexpr int64_t kMidnight = kTenthOfFebruary2024 + kDay;
    Game::Get<SignController>();
    Game::Get<OnlineRewardController>();
    Game::Get<RechargeController>();
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kMidnight - kMinute);
    Frame();
    Connect();
    clock.ResetGameTime(kMidnight);
    Frame();
    std::vector<int> asked;
    for (const auto& [opcode, body] : Unread()) asked.push_back(opcode);
    EXPECT_THAT(asked, testing::IsSupersetOf({kOpcode<C2L_ReqSignInfo>, kOpcode<C2L_OnlineRewardInfoCommand>,
                                              kOpcode<C2L_PowerReturnInfo>, kOpcode<C2L_RechargeStoreInfo>}));
}

// ---- Gift codes

TEST_F(Welfare, ACodeIsAnsweredInWords) {
    const std::pair<int, std::string> cases[] = {{0, "兑换成功！获得礼包【月礼】！"},
                                                 {10169, "兑换码错误或已失效！"},
                                                 {10170, "礼包【月礼】的兑换码已被使用！"},
                                                 {10172, "您已经领取过同类礼包【月礼】！"},
                                                 {10999, "兑换码错误或已失效！"}};
    for (const auto& [result, text] : cases) {
        Say<L2C_RspCdKeyGetRewardCommand>([&](auto& reply) {
            reply.Result = result;
            reply.Name = "月礼";
        });
        const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        ASSERT_TRUE(box && box->IsVisible());
        EXPECT_EQ(TextOf(box, "Text_Content"), text);
        Game::WindowsMgr().CloseWindow<MessageBoxWnd>();
    }
}

TEST_F(Welfare, ACodeGoesOutOnceInThreeSeconds) {
    Connect();
    Node* page = OpenPage<WelfareWnd_CDKEY>(9);
    const auto redeem = [&](const char* code) {
        page->Find("FillInCDKEY")->Get<engine::InputField>()->SetText(code);
        Click(page->Find("Button_Mid"));
        return Tips();
    };
    EXPECT_THAT(redeem("  "), testing::ElementsAre("请输入兑换码！"));
    redeem(" YANHUI ");
    EXPECT_EQ(Asked<C2L_ReqCdKeyGetRewardCommand>().CdKey, "YANHUI");
    EXPECT_THAT(redeem("WUGANG"), testing::ElementsAre("操作太频繁，请稍后再试！"));
    Say<L2C_RspCdKeyGetRewardCommand>();
    Game::WindowsMgr().CloseWindow<MessageBoxWnd>();
    Game::Get<HeartBeatController>().ResetGameTime(HeartBeatController::MSecond() + 4000);
    redeem("WUGANG");
    EXPECT_EQ(Asked<C2L_ReqCdKeyGetRewardCommand>().CdKey, "WUGANG");
}

}  // namespace

}  // namespace VurHotfixRunTime
