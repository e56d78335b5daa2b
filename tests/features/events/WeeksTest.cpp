#include "clock/HeartBeatController.h"
#include "engine/ui/RecyclingList.h"
#include "features/Items.h"
#include "features/events/EventFixture.h"
#include "features/events/summon/SummonWnd.h"
#include "features/events/weeks/LoginRewardController.h"
#include "features/events/weeks/SevenDayController.h"
#include "features/events/weeks/SevenLoginWnd.h"
#include "features/events/weeks/SevenSignWnd.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/LoginRewardCommands.h"
#include "protocol/SevenDayCommands.h"
#include "scenes/procedures/SceneController.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;

class Weeks : public EventFixture {
protected:
    void SetUp() override {
        EventFixture::SetUp();
        Enter(20);
        ReachTask(110);
    }
};

// ---- The first seven days. Day 1 has the tasks 101 to 103.

class SevenDays : public Weeks {
protected:
    static SevenDayController& Mine() { return Game::Get<SevenDayController>(); }
    static bool IsMarked() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::SevenDay, Build_Child::Subset_0);
    }
    struct Task {
        int id, step, state;
    };
    static void Tell(int dayStep, const std::vector<Task>& tasks, int retCode = 0) {
        Say<L2C_SevenDayInfoCommand>([&](auto& info) {
            info.RetCode = retCode;
            auto& day = Records::Add(info.RewardInfo);
            day.Day = 1;
            day.Step = dayStep;
            for (const Task& task : tasks) {
                auto& entry = Records::Add(info.TaskInfo);
                entry.Tid = task.id;
                entry.Step = task.step;
                entry.State = task.state;
            }
        });
    }
};

TEST_F(SevenDays, AreMarkedWhileSomethingCanBeTaken) {
    Tell(0, {{101, 4, 0}, {102, 1, 1}, {103, 0, 0}});
    EXPECT_TRUE(Mine().IsSevenDay());
    EXPECT_FALSE(IsMarked());
    Say<L2C_SevenDayTaskInfoCommand>([](auto& news) {
        news.Tid = 101;
        news.Step = 5;
    });
    EXPECT_TRUE(IsMarked());
    for (const int retCode : {1, 0}) {
        Say<L2C_SevenDayTaskGetCommand>([retCode](auto& reply) {
            reply.RetCode = retCode;
            reply.Tid = 101;
            reply.State = reply.Day = 1;
            reply.Step = 2;
            reply.Oitem = {Reward(101001)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        EXPECT_EQ(IsMarked(), retCode != 0);
    }
    Tell(3, {{101, 5, 1}});
    EXPECT_TRUE(IsMarked()) << "the day's own gift";
    Tell(0, {{201, 1000, 0}});
    EXPECT_FALSE(IsMarked()) << "a task of the second day";
    Tell(3, {}, 1);
    EXPECT_FALSE(Mine().IsSevenDay());
    EXPECT_FALSE(IsMarked());
    Say<L2C_SevenDayTaskInfoCommand>([](auto& news) { news.Tid = 102; });
    EXPECT_THAT(log->lines, testing::Not(testing::Contains(testing::HasSubstr("DayTaskInfo")))) << "they are over";
}

TEST_F(SevenDays, ListWhatCanBeTakenFirst) {
    Connect();
    Tell(3, {{101, 5, 1}, {102, 0, 0}, {103, 3, 0}});
    Node* view = Open<SevenSignWnd>()->gameObject();
    std::vector<std::string> tasks;
    for (const auto& row : view->Find("MissionList")->Find("Content")->Children())
        if (row->ActiveSelf()) tasks.push_back(TextOf(row.get(), "ActNameText"));
    EXPECT_THAT(tasks, ElementsAre("强化装备3次(3/3)", "通关【纸人巷】1次", "角色达到5级"));
    const auto& days = view->Find("DayList")->Children();
    EXPECT_EQ(TextOf(days[1].get(), "Text_Mission"), "0/3");

    Click(days[1].get());
    EXPECT_TRUE(Sees(view->Find("MissionList"), "NoYet")) << "the second day is not there yet";
    Click(days[0].get());
    EXPECT_EQ(Asked<C2L_SevenDayGetCommand>().Day, 1);
    EXPECT_FALSE(Sees(view->Find("MissionList"), "NoYet"));
}

TEST_F(SevenDays, GiveEachDaysGiftOnce) {
    Connect();
    Say<L2C_SevenDayInfoCommand>([](auto& info) {
        for (const int number : {1, 2}) {
            auto& day = Records::Add(info.RewardInfo);
            day.Day = number;
            day.Step = number == 1 ? 3 : 1;
        }
    });
    Node* view = Open<SevenSignWnd>()->gameObject();
    const auto& days = view->Find("DayList")->Children();
    EXPECT_EQ(TextOf(days[0].get(), "Text_Mission"), "已达成");
    EXPECT_EQ(TextOf(days[1].get(), "Text_Mission"), "1/3");
    EXPECT_EQ(TextOf(days[1].get(), "SpText"), "第二天");
    EXPECT_EQ(TextOf(days[0].get(), "Text_Name"), "阿灰的信物");
    EXPECT_EQ(TextOf(days[1].get(), "Text_Name"), "银宝箱");
    const auto glows = [&](size_t day) { return days[day]->Find("EffectRoot")->ChildCount() > 0; };
    EXPECT_TRUE(Until([&] { return glows(0); }));
    EXPECT_FALSE(glows(1));
    Click(days[0].get());
    EXPECT_EQ(Asked<C2L_SevenDayGetCommand>().Day, 1);
    Say<L2C_SevenDayGetCommand>([](auto& reply) {
        reply.Day = reply.State = 1;
        reply.Oitem = {Reward(132001, 10)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Sees(days[0].get(), "HadCheck"));
    EXPECT_FALSE(glows(0) || Sees(days[0].get(), "Alert"));
}

TEST_F(SevenDays, LeadThroughEachDaysTasks) {
    Connect();
    const auto tell = [](int state) {
        Say<L2C_SevenDayInfoCommand>([state](auto& info) {
            for (const int day : {1, 2}) Records::Add(info.RewardInfo).Day = day;
            for (const auto& [id, step] : {std::pair{101, 5}, {103, 1}, {201, 0}, {202, 0}}) {
                auto& task = Records::Add(info.TaskInfo);
                task.Tid = id;
                task.Step = step;
                task.State = id == 101 ? state : 0;
            }
        });
    };
    tell(0);
    Node *view = Open<SevenSignWnd>()->gameObject(), *tasks = view->Find("MissionList");
    const auto& days = view->Find("DayList")->Children();
    const auto isChosen = [&](size_t day) { return Sees(days[day].get(), "SelectBg"); };
    EXPECT_TRUE(isChosen(1)) << "today";
    EXPECT_EQ(CountSeen(view->Find("DayList"), "SelectBg"), 1);
    EXPECT_TRUE(Sees(days[0].get(), "Alert"));
    EXPECT_FALSE(Sees(days[1].get(), "Alert"));
    EXPECT_EQ(Texts(tasks, "ActNameText").front(), "在酒楼休息2次(0/2)");
    Click(days[0].get());
    EXPECT_TRUE(isChosen(0));
    Click(tasks->Find("Button_Reward"));
    EXPECT_EQ(Asked<C2L_SevenDayTaskGetCommand>().Tid, 101);
    Say<L2C_SevenDayTaskGetCommand>([](auto& reply) {
        reply.Tid = 101;
        reply.Day = reply.State = reply.Step = 1;
        reply.Oitem = {Reward(101001)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(TextOf(days[0].get(), "Text_Mission"), "1/3");
    EXPECT_EQ(CountSeen(tasks, "Button_Prize"), 1);
    EXPECT_FALSE(Sees(days[0].get(), "Alert"));
    EXPECT_TRUE(isChosen(0)) << "the player's choice stays";

    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
    Open<SevenSignWnd>();
    EXPECT_TRUE(isChosen(1)) << "today again";
    Click(tasks->Find("Content")->Child(1)->Find("Button_Go"));
    EXPECT_FALSE(view->ActiveSelf());
    EXPECT_TRUE(Shown<SummonWnd>()) << "where followers are won";
    Open<SevenSignWnd>();
    Say<L2C_SevenDayInfoCommand>([](auto& info) { info.RetCode = 1; });
    EXPECT_FALSE(view->ActiveSelf()) << "the seven days are over";
}

TEST_F(SevenDays, AskForTheNextDayInTime) {
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kToday);
    Say<L2C_SevenDayInfoCommand>([](auto& info) { info.UpdateTime = kToday + kMinute; });
    Connect();
    clock.ResetGameTime(kToday + kMinute);
    Frame();
    Asked<C2L_SevenDayInfoCommand>();
}

// ---- The login week

class LoginWeek : public Weeks {
protected:
    static void Tell(int day, bool isTaken) {
        Say<L2C_LoginRewardInfo>([=](auto& info) {
            info.Day = day;
            info.HadGet = isTaken;
        });
    }
};

TEST_F(LoginWeek, ShowsItselfOnceInTheTown) {
    auto& week = Game::Get<LoginRewardController>();
    auto& scene = Game::Get<SceneController>().SceneID;
    scene = EProcedureType::ChangeScene;
    week.ReqLoginRewardInfo(true);  // the client knows nothing of the week yet
    Tell(1, false);
    EXPECT_FALSE(Shown<SevenLoginWnd>());
    scene = EProcedureType::House;
    EXPECT_TRUE(week.OpenGifts() && Shown<SevenLoginWnd>());
    EXPECT_FALSE(week.OpenGifts());
    week.ReqLoginRewardInfo(true);
    EXPECT_TRUE(Shown<SevenLoginWnd>()) << "the player wants to see it";
    Tell(2, true);
    EXPECT_FALSE(Shown<SevenLoginWnd>());
}

TEST_F(LoginWeek, OpensForWhoAsksForIt) {
    Game::Get<SceneController>().SceneID = EProcedureType::House;
    Connect();
    Game::Get<LoginRewardController>().ReqLoginRewardInfo(true);
    Asked<C2L_LoginRewardInfo>();
    Tell(2, true);
    EXPECT_TRUE(Shown<SevenLoginWnd>()) << "also when today's gift was taken";
}

TEST_F(LoginWeek, DoesNotComeBackOnceTheGiftIsTaken) {
    const auto& week = Game::Get<LoginRewardController>();
    Tell(2, false);  // a new day, while yesterday's window is open
    EXPECT_TRUE(week.IsDue());
    Say<L2C_LoginRewardGet>();
    EXPECT_FALSE(week.IsDue());
}

TEST_F(LoginWeek, KnowsWhichDayItIs) {
    const struct {
        int day;
        bool isTaken;
        size_t taken;
        int today;  // the cell marked as today's; 0: none
        bool isSecond;
    } cases[] = {{1, false, 0, 1, false},
                 {7, false, 6, 7, false},
                 {7, true, 7, 0, false},
                 {8, false, 0, 1, true},
                 {20, true, 6, 0, true}};
    for (const auto& one : cases) {
        Tell(one.day, one.isTaken);
        Node* view = Open<SevenLoginWnd>()->gameObject();
        std::vector<Node*> cells;
        for (const auto& cell : view->Find("DayList")->Children()) cells.push_back(cell.get());
        cells.push_back(view->Find("7DayItem"));
        ASSERT_EQ(cells.size(), 7u);
        EXPECT_EQ(static_cast<size_t>(std::ranges::count_if(cells, [](Node* cell) { return Sees(cell, "GetBg"); })),
                  one.taken)
            << one.day;
        const auto today = std::ranges::find_if(cells, [](Node* cell) { return Sees(cell, "Today"); });
        EXPECT_EQ(today == cells.end() ? 0 : today - cells.begin() + 1, one.today) << one.day;
        EXPECT_EQ(Sees(view, "SecondWeek"), one.isSecond) << one.day;
        Game::WindowsMgr().CloseWindow<SevenLoginWnd>();
    }
}

TEST_F(LoginWeek, BringsSomethingElseFromTheSecondWeekOn) {
    const std::pair<int, const char*> weeks[] = {{7, "小满的帖子"}, {14, "金宝箱"}};
    for (const auto& [day, gift] : weeks) {
        Tell(day, false);
        Node* view = Open<SevenLoginWnd>()->gameObject();
        EXPECT_EQ(TextOf(view->Find("7DayItem"), "Text_Name"), gift);
        Node* today = view->Find("7DayItem")->Find("EffectRoot");
        EXPECT_TRUE(Until([&] { return today->ChildCount() > 0; })) << "today's gift glows";
        EXPECT_EQ(view->Find("DayList")->Child(0)->Find("EffectRoot")->ChildCount(), 0);
        Game::WindowsMgr().CloseWindow<SevenLoginWnd>();
    }
}

TEST_F(LoginWeek, BeginsItsNextDayAtMidnight) {
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kToday - kMinute);
    Tell(1, false);
    Frame();
    Connect();
    Node* view = Open<SevenLoginWnd>()->gameObject();
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
    Open<SevenLoginWnd>();
    Click(view->Find("DayList")->Child(0));
    Asked<C2L_LoginRewardGet>();
    Say<L2C_LoginRewardGet>([](auto& reply) { reply.Oitem = {Reward(101001)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_FALSE(view->ActiveSelf());
    clock.ResetGameTime(kToday);
    Frame();
    SkipTo<C2L_LoginRewardInfo>();  // other features also ask at midnight
    EXPECT_TRUE(Game::Get<LoginRewardController>().IsDue()) << "it shows itself again";
}

}  // namespace

}  // namespace VurHotfixRunTime
