// Tests the activities that have a page in the window of welfare.
#include "features/events/WelfareFixture.h"
#include "features/events/activities/WelfareWnd_FlashSale.h"
#include "features/events/activities/WelfareWnd_IntegralTask.h"
#include "features/events/activities/WelfareWnd_NewYearFollowerGift.h"
#include "framework/Records.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActStoreCommands.h"
#include "startup/basics/Spans.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

class ActivityPages : public WelfareFixture {
protected:
    // Tells of 60 points, three chests, a goal for payments, and two ordinary goals: the second one is reached.
    static void TellPoints() {
        Say<L2C_ActIntergralInfo>([](auto& info) {
            info.ActEvent = std::make_shared<Msg::ActEvent>();
            info.ActEvent->StartTime = HeartBeatController::MSecond() - kDay;
            info.ActEvent->EndTime = HeartBeatController::MSecond() + kDay + kHour;
            info.ActEvent->ActEventType = 1;
            info.Score = 60;
            for (const auto& [score, look] : {std::pair{30, 0}, {60, 1}, {100, 2}}) {
                auto& chest = Records::Add(info.ActEvent->Reward);
                chest.RewardId = 15901;
                chest.RewardScore = score;
                chest.RewardType = look;
            }
            const struct { int id, group, count, state; } goals[] = {{11, 1, 3, 0}, {2, 2, 1, 0}, {3, 2, 5, 1}};
            for (const auto& one : goals) {
                auto& goal = Records::Add(info.Event);
                goal.EventId = one.id;
                goal.EventType = one.group;
                goal.Count = one.count;
                goal.State = one.state;
            }
        });
    }
};

TEST_F(ActivityPages, SellEachGiftAsOftenAsItSays) {
    Connect();
    OwnMoney(0, 200);
    Say<L2C_ActStoreInfo>([](auto& sale) {
        sale.IsOpen = true;
        sale.Start = HeartBeatController::MSecond() - kDay;
        sale.End = HeartBeatController::MSecond() + kDay + kHour;
        const std::pair<int, int> gifts[] = {{1, 1}, {2, 3}, {3, 0}, {4, 1}};
        for (const auto& [id, left] : gifts) {
            auto& gift = Records::Add(sale.Good);
            gift.Id = id;
            gift.Count = left;
        }
    });
    EXPECT_TRUE(IsMarked(Build_Child::Subset_9)) << "one is free";
    Node* page = OpenPage<WelfareWnd_FlashSale>(10);
    EXPECT_THAT(Texts(page, "TimeText"), ElementsAre("2月9日-2月11日"));
    Node* gifts = page->Find("GiftView");
    const auto gift = [gifts](int place) { return gifts->Get<engine::RecyclingList>()->CellAt(place); };
    EXPECT_THAT(Texts(gifts, "LimitText"), ElementsAre("每日免费", "剩余3/3次", "剩余0/2次", "剩余1/1次"));
    EXPECT_THAT(Texts(gifts, "Price"), ElementsAre("50", "180", "300"));
    EXPECT_THAT(Texts(gifts, "Text_Num"), ElementsAre("2000", "2", "20", "3", ""));
    EXPECT_EQ(CountSeen(gifts, "Label"), 1);
    EXPECT_TRUE(Sees(gift(0), "Label") && Sees(gift(0), "Button_Free"));
    EXPECT_TRUE(IsGrey(gift(2)->Find("Button_Buy")));
    EXPECT_FALSE(IsGrey(gift(1)->Find("Button_Buy")));
    Click(gift(2)->Find("Button_Buy"));
    EXPECT_THAT(Tips(), ElementsAre("该商品已售罄！"));
    Click(gift(3)->Find("Button_Buy"));
    EXPECT_THAT(Tips(), ElementsAre("货币不足，无法购买！"));

    const auto answer = [](int id, int left) {
        Say<L2C_ActStoreBuy>([=](auto& reply) {
            reply.Good = std::make_shared<Msg::ActStoreItem>();
            reply.Good->Id = id;
            reply.Good->Count = left;
            reply.Oitem = {Reward(101001, 5)};
        });
        EXPECT_TRUE(Shown<RewardItemWnd>());
    };
    Click(gift(1)->Find("Button_Buy"));
    EXPECT_EQ(SayYes(), "售价为50元宝，确定购买吗？");
    EXPECT_EQ(Asked<C2L_ActStoreBuy>().Id, 2);
    answer(2, 2);
    EXPECT_EQ(TextOf(gift(1), "LimitText"), "剩余2/3次");
    FreeButtons();
    Click(gift(0)->Find("Button_Free"));
    EXPECT_EQ(Asked<C2L_ActStoreBuy>().Id, 1);
    answer(1, 0);
    EXPECT_TRUE(Sees(gift(0), "HadGet"));
    EXPECT_FALSE(Sees(gift(0), "Button_Free"));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_9));
    Say<L2C_ActStoreInfo>([](auto& sale) {
        sale.IsOpen = true;
        sale.End = HeartBeatController::MSecond() + kDay + kHour;
        Records::Add(sale.Good).Id = 1;
        sale.Good.back()->Count = 1;
    });
    EXPECT_THAT(Texts(gifts, "LimitText"), ElementsAre("每日免费")) << "the next day";
    EXPECT_TRUE(Sees(gift(0), "Button_Free"));

    Say<L2C_ActStoreInfo>([](auto& sale) {
        sale.IsOpen = true;
        sale.End = HeartBeatController::MSecond() + kDay;
        Records::Add(sale.Good).Id = 2;
        sale.Good.back()->Count = 1;
    });
    FreeButtons();
    Click(gift(0)->Find("Button_Buy"));
    EXPECT_TRUE(BoxWnd::Open());
    Say<L2C_ActStoreInfo>();
    Frame(1);
    EXPECT_FALSE(page->ActiveInHierarchy() || BoxWnd::Open()) << "the sale is over";
}

TEST_F(ActivityPages, GiveForPointsWhatTheyAreWorth) {
    TellPoints();
    Connect();
    Node* page = OpenPage<WelfareWnd_IntegralTask>(4);
    EXPECT_THAT(Texts(page, "IntegralNum"), ElementsAre("60"));
    EXPECT_THAT(Texts(page, "Time"), ElementsAre("2月9日-2月11日"));
    EXPECT_THAT(Texts(page, "Billboard"), ElementsAre("活动期间完成任务可累积积分，积分足够即可开启宝箱。"));
    Node* chests = page->Find("BoxList");
    EXPECT_THAT(Texts(chests, "Caption"), ElementsAre("30积分", "60积分", "100积分"));
    EXPECT_EQ(CountSeen(chests, "Message"), 2) << "the points are just enough for the second";
    EXPECT_EQ(Pictures(chests, "Close"), "chest_wood chest_silver chest_gold");
    Click(chests->Child(1));
    EXPECT_EQ(Asked<C2L_ActIntergralGetReward>().Index, 1);
    Say<L2C_ActIntergralGetReward>([](auto& reply) { reply.Oitem = {Reward(101001)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Say<L2C_ActIntergralUpdate>([](auto& update) {
        update.ActType = Msg::ActIntergralType::RewardState;
        update.RewardState = {0, 2, 0};
    });
    EXPECT_EQ(CountSeen(chests, "Message"), 1);
    EXPECT_TRUE(Sees(chests->Child(1), "Open"));
    EXPECT_EQ(Pictures(chests, "Open"), "chest_open_silver");
}

TEST_F(ActivityPages, GivePointsForGoals) {
    TellPoints();
    Connect();
    Node* page = OpenPage<WelfareWnd_IntegralTask>(4);
    Node *tabs = page->Find("Tab"), *goals = page->Find("RewardView");
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("充值6元（3/6）"));
    EXPECT_FALSE(Sees(tabs->Child(0), "Alert"));
    EXPECT_TRUE(Sees(tabs->Child(1), "Alert"));
    Click(tabs->Child(1));
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("强化装备5次（5/5）", "通关副本3次（1/3）"));
    EXPECT_THAT(Texts(goals, "TargetIntegralNum"), ElementsAre("+8", "+7"));
    Click(goals->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_ActIntergralGetEventReward>().EventId, 3);
    Say<L2C_ActIntergralGetEventReward>([](auto& reply) { reply.Oitem = {Reward(101001)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Say<L2C_ActIntergralUpdate>([](auto& update) {
        auto& goal = Records::Add(update.Event);
        goal.EventId = 3;
        goal.EventType = 2;
        goal.Count = 5;
        goal.State = 2;
    });
    Say<L2C_ActIntergralUpdate>([](auto& update) {
        update.ActType = Msg::ActIntergralType::ActScore;
        update.Score = 68;
    });
    EXPECT_THAT(Texts(page, "IntegralNum"), ElementsAre("68"));
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("通关副本3次（1/3）", "强化装备5次（5/5）"));
    EXPECT_FALSE(Sees(tabs->Child(1), "Alert"));
    Say<L2C_ActIntergralInfoRefresh>();
    Asked<C2L_ActIntergralInfo>();
    OpenPage<WelfareWnd_IntegralTask>(4);
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "the answer is on its way";
    EXPECT_THAT(Texts(goals, "ActNameText"), ElementsAre("充值6元（3/6）")) << "the first group again";
}

TEST_F(ActivityPages, CallForAnOrdinaryGoalToo) {
    const auto tell = [](int state, int kind) {
        Say<L2C_ActIntergralInfo>([=](auto& info) {
            info.ActEvent = std::make_shared<Msg::ActEvent>();
            info.ActEvent->EndTime = HeartBeatController::MSecond() + kDay + kHour;
            info.ActEvent->ActEventType = kind;
            auto& goal = Records::Add(info.Event);
            goal.EventId = 2;
            goal.EventType = 2;
            goal.State = state;
        });
    };
    tell(1, 1);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_4));
    Node* page = OpenPage<WelfareWnd_IntegralTask>(4);
    Click(page->Find("Tab")->Child(1));
    EXPECT_EQ(CountSeen(page, "Button_Reward"), 1);
    tell(2, 2);
    EXPECT_FALSE(IsMarked(Build_Child::Subset_4));
    EXPECT_EQ(CountSeen(page, "Button_Prize"), 1);
    EXPECT_THAT(Texts(page, "Billboard"), ElementsAre("任务会定时刷新，别忘了按时完成！"));
}

TEST_F(ActivityPages, GiveSomethingForEachDayOfLogins) {
    Connect();
    const auto tell = [](int second, int third) {
        Say<L2C_ActLoginInfoCommand>([=](auto& info) {
            info.IsOpen = true;
            info.End = HeartBeatController::MSecond() + kDay + kHour;
            for (const auto& [day, state] : {std::pair{1, 2}, {2, second}, {3, third}}) {
                auto& entry = Records::Add(info.State);
                entry.Id = day;
                entry.Flag = state;
            }
        });
    };
    tell(1, 0);
    EXPECT_TRUE(IsMarked(Build_Child::Subset_10));
    Node* page = OpenPage<WelfareWnd_NewYearFollowerGift>(6);
    Asked<C2L_ActLoginInfoCommand>();
    const auto* days = page->Find("GiftView")->Get<engine::RecyclingList>();
    EXPECT_THAT(Texts(page, "ActNameText"),
                ElementsAre("登录第1天", "登录第2天", "登录第3天", "登录第5天", "登录第7天"));
    EXPECT_THAT(Texts(page, "TimeText"), ElementsAre("1月1日-2月11日"));
    EXPECT_THAT(Texts(page, "Text_Num"), ElementsAre("50", "5000", "2", "2", "", "10", "3", "80", "", "2"));
    EXPECT_TRUE(Sees(days->CellAt(0), "Button_Prize"));
    EXPECT_TRUE(Sees(days->CellAt(1), "Button_Reward"));
    Click(days->CellAt(2)->Find("Button_Go"));
    EXPECT_THAT(Tips(), ElementsAre("登录天数不足，无法领取！"));
    Click(days->CellAt(1)->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_ActLoginGetCommand>().Id, 2);
    Say<L2C_ActLoginGetCommand>([](auto& reply) {
        reply.State = std::make_shared<Msg::ActLoginState>();
        reply.State->Id = reply.State->Flag = 2;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Sees(days->CellAt(1), "Button_Prize"));
    EXPECT_FALSE(Sees(days->CellAt(1), "Button_Reward"));
    EXPECT_FALSE(IsMarked(Build_Child::Subset_10));
    tell(2, 1);
    EXPECT_TRUE(Sees(days->CellAt(2), "Button_Reward")) << "the next day";
}

}  // namespace

}  // namespace VurHotfixRunTime
