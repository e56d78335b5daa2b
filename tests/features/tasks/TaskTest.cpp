#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/FunctionMessageWnd.h"
#include "features/guide/GuideController.h"
#include "features/hub/MainWnd_Mission.h"
#include "features/remind/FirstVisit.h"
#include "features/remind/RemindController.h"
#include "features/remind/RemindEvent.h"
#include "features/stories/TalkWnd.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "features/tasks/TaskRewardItemWnd.h"
#include "features/tasks/TaskWnd.h"
#include "features/tasks/TaskWndActivity.h"
#include "features/tasks/TaskWndPlot.h"
#include "features/tasks/TipsTaskWnd.h"
#include "protocol/AchievementCommands.h"
#include "protocol/BagCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"
#include "tables/catalogue/Tasks.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/ItemDetailsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

using Msg::TaskOptType;
using Msg::TaskUpdateType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

// Tasks of the sample tables: 101 to 116 the main line, 201 side tasks, 301 those of the day, 401 asks for five
// cabbages (106001) and five of 106002.
class Tasks : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Mine();
        Hear<TaskEvent::TaskInfoEvent>("list");
        Hear<TaskEvent::TaskWindowUpdateEvent>("window");
        Hear<TaskEvent::DailyTaskRewardUpdateEvent>("points");
        Hear<TaskEvent::TaskTalkEvent>("talk");
        Game::EventMgr().Subscribe<TaskEvent::TaskUpdateEvent>([this](const auto& event) {
            heard.push_back("update " + std::to_string(event.mTaskInfo ? event.mTaskInfo->TaskId : 0));
        });
    }
    static TaskController& Mine() { return Game::Get<TaskController>(); }

    static std::shared_ptr<Msg::TaskData> Data(int id, int state = 0, int64_t endTime = 0) {
        auto data = std::make_shared<Msg::TaskData>();
        data->TaskId = id;
        data->State = state;
        data->EndTime = endTime;
        return data;
    }
    using List = std::vector<std::shared_ptr<Msg::TaskData>>;
    static void Tell(const List& main, const List& side = {}, const std::vector<int>& offered = {},
                     const List& daily = {}) {
        Say<L2C_RspTaskListCommand>([&](auto& list) {
            list.MainTask = main;
            list.SubTask = side;
            list.ShowTaskId = offered;
            list.DailyTask = daily;
        });
    }
    static void Change(TaskOptType what, int id, std::shared_ptr<Msg::TaskData> data = nullptr,
                       TaskUpdateType type = TaskUpdateType::MainTaskOne, int retCode = 0) {
        Say<L2C_RspTaskUpdateCommand>([&](auto& update) {
            update.RetCode = retCode;
            update.UpdateType = type;
            update.OptType = what;
            update.TaskId = id;
            update.TaskInfo = std::move(data);
        });
    }
    static std::vector<int> Ids(const TaskMap& tasks) {
        std::vector<int> ids;
        for (const auto& task : tasks.All()) ids.push_back(task->TaskId);
        return ids;
    }
};

TEST_F(Tasks, WaitAgainInAnotherLife) {
    Enter(60);
    Tell({Data(110)});
    const TaskInfoPtr main = Mine().GetMissionTaskInfo(0);
    EXPECT_TRUE(main->MeetTheGrade);
    ReachLevel(1);
    EXPECT_FALSE(main->MeetTheGrade);
}

TEST_F(Tasks, TellAfterAFightHowFarEachHasCome) {
    Enter(30);
    Tell({}, {Data(202)});
    Open<MainWnd_Mission>(false);
    auto& fighting = Game::Get<FightingController>();
    fighting.Continue(FightState());
    for (const int done : {1, 2, 3}) {
        auto task = Data(202);
        task->CurP = done;
        Change(TaskOptType::Update, 202, task, TaskUpdateType::SubTaskOne);
        Frame();
    }
    EXPECT_THAT(Tips(), IsEmpty());
    fighting.LeaveFight();
    const auto tips = Tips();
    ASSERT_EQ(tips.size(), 1u);
    EXPECT_THAT(tips.front(), testing::HasSubstr("3/3"));
}

TEST_F(Tasks, StandInTheirOrderAndKeepTheirPlaces) {
    EXPECT_FALSE(Mine().Fulfill(1));
    Tell({Data(105)}, {Data(203), Data(202, 1), Data(204)}, {206, 205, 202});
    EXPECT_THAT(Ids(Mine().OtherTasks()), ElementsAre(105, 202, 203, 204, 205, 206));

    // The next task takes the place of the old one, even if the old one is removed before the next one comes.
    Change(TaskOptType::Update, 105, Data(106, 1));
    EXPECT_EQ(Mine().GetMissionTaskInfo(0)->TaskId, 106);
    Change(TaskOptType::Del, 202, nullptr, TaskUpdateType::SubTaskOne);
    Change(TaskOptType::Del, 106);
    Change(TaskOptType::Add, 107, Data(107));
    EXPECT_THAT(Ids(Mine().OtherTasks()), ElementsAre(107, 203, 204, 205, 206));
    EXPECT_EQ(Mine().CurrentTaskInfo()->TaskId, 107);
    EXPECT_TRUE(Mine().CurrentTaskInfo()->mNewtask);

    // A task that was given up can be picked up again, until the server's next list of offers lacks it.
    Change(TaskOptType::Del, 203, nullptr, TaskUpdateType::SubTaskOne);
    EXPECT_EQ(Mine().GetMissionTaskInfo(1)->mTaskState, TaskState::NotPickUp);
    Say<L2C_RspShowTaskCommand>([](auto& push) { push.ShowTaskId = {206, 207}; });
    EXPECT_EQ(Mine().AllTaskCount(), 4);
    EXPECT_EQ(Mine().HaveAccessCount(), 2);
    Mine().TaskSort();
    EXPECT_THAT(Ids(Mine().OtherTasks()), ElementsAre(107, 204, 206, 207));

    // What is refused or unknown changes nothing.
    Change(TaskOptType::Update, 999, Data(999));
    Change(TaskOptType::Del, 107, nullptr, TaskUpdateType::None);
    Change(TaskOptType::Del, 107, nullptr, TaskUpdateType::MainTaskOne, 10147);
    EXPECT_THAT(Tips(), ElementsAre("任务数量已达上限！"));
    EXPECT_EQ(Mine().GetMissionTaskInfo(0)->TaskId, 107);
    EXPECT_THAT(Heard(), ElementsAre("list", "update 106", "update 202", "update 106", "update 107", "update 203",
                                     "list", "update 0"));
}

TEST_F(Tasks, TellHowFarTheMainLineIs) {
    Tell({Data(105)}, {Data(202)});
    EXPECT_TRUE(Mine().Fulfill(104));
    EXPECT_FALSE(Mine().Fulfill(105));
    EXPECT_TRUE(Mine().CheckBattleTask(1005));
    EXPECT_EQ(Mine().Task_BattleId(), 1005);

    // A task counts as done from the moment it is handed in.
    Mine().TaskSubmit(Mine().GetMissionTaskInfo(0)->mTaskBase);
    EXPECT_TRUE(Mine().Fulfill(105));
    Change(TaskOptType::Update, 105, Data(105, 1));
    EXPECT_FALSE(Mine().Fulfill(105));
    EXPECT_FALSE(Mine().CheckBattleTask(1005)) << "that battle is won";

    // A done task stays done if the server removes it before the next one comes.
    Change(TaskOptType::Del, 105);
    EXPECT_TRUE(Mine().Fulfill(105));
    EXPECT_FALSE(Mine().Fulfill(106));
    Change(TaskOptType::Add, 106, Data(106));
    EXPECT_FALSE(Mine().Fulfill(106));

    Tell({}, {Data(202)});
    EXPECT_TRUE(Mine().Fulfill(116));
    EXPECT_EQ(Mine().Task_BattleId(), 0);
}

TEST_F(Tasks, MarkWhatWaitsForThePlayer) {
    auto& remind = Game::Get<RemindController>();
    const auto state = [&](Build_Bubble main) { return remind.GetRemindState(main, Build_Child::Subset_0); };
    Tell({Data(105)}, {}, {201, 202, 203, 204});
    EXPECT_FALSE(state(Build_Bubble::Task)) << "five tasks are not many";
    Say<L2C_RspShowTaskCommand>([](auto& push) { push.ShowTaskId = {201, 202, 203, 204, 205}; });
    EXPECT_TRUE(state(Build_Bubble::Task));
    remind.EnterBubble(Build_Bubble::Task);
    EXPECT_FALSE(state(Build_Bubble::Task));
    Change(TaskOptType::Update, 105, Data(105, 1));
    EXPECT_TRUE(state(Build_Bubble::Task));

    Say<L2C_RspDailyTaskRewardCommand>([](auto& reply) {
        reply.CurVal = 20;
        for (const int idx : {2, 1}) {
            reply.Boxs.push_back(std::make_shared<Msg::DailyBox>());
            reply.Boxs.back()->Idx = idx;
            reply.Boxs.back()->State = idx == 1;
        }
    });
    EXPECT_EQ(Mine().DailyBoxes.front()->Idx, 1) << "each has its place, whenever it is told";
    EXPECT_TRUE(state(Build_Bubble::Dailytask));
    const auto open = [](int retCode) {
        Say<L2C_RspDailyTaskRewardUpdateCommand>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Type = Msg::TaskRewardType::Rewardbox;
            reply.Boxs = std::make_shared<Msg::DailyBox>();
            reply.Boxs->Idx = 1;
            reply.Boxs->State = 2;
        });
    };
    open(1);
    EXPECT_TRUE(state(Build_Bubble::Dailytask));
    open(0);
    EXPECT_FALSE(state(Build_Bubble::Dailytask));
    EXPECT_EQ(Mine().Liveness, 20);
    Say<L2C_RspDailyTaskListCommand>([](auto& push) { push.DailyTask = {Data(301, 2), Data(303, 1)}; });
    EXPECT_TRUE(state(Build_Bubble::Dailytask));
    EXPECT_EQ(Mine().GetDailyTaskInfo(0)->mTaskState, TaskState::NotPickUp) << "its reward is taken";
}

TEST_F(Tasks, AreHandedInOneAfterTheOther) {
    Connect();
    Enter(9);
    Tell({Data(102, 1)}, {Data(202, 1)});
    Change(TaskOptType::Add, 401, Data(401, 1), TaskUpdateType::ItemTaskOne);
    Heard();

    Mine().AutoTask();
    EXPECT_THAT(Heard(), ElementsAre("talk")) << "who gave the main task speaks first";
    EXPECT_FALSE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Mine().StartSubmit());
    EXPECT_EQ(Mine().GetTaskBase()->id, 202) << "its reward is being shown";
    EXPECT_EQ(Mine().GetTaskBase(), nullptr);

    EXPECT_FALSE(Mine().StartSubmit());
    EXPECT_EQ(Asked<C2L_ReqTaskUpdateCommand>().TaskId, 401) << "the cabbages are gone";
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->Info = {Slot(0, Piece(106001), 5), Slot(1, Piece(106002), 5)};
    });
    const TaskInfo& cabbages = *Mine().CurrentTaskInfo();
    EXPECT_TRUE(Mine().ReqTaskSubmit(cabbages, false));
    Mine().TaskSubmit(Mine().GetTaskBase());
    EXPECT_EQ(Asked<C2L_ReqTaskSubmitCommand>().TaskId, 401);
}

TEST_F(Tasks, FollowEachOtherInTheirWindow) {
    Connect();
    Tell({Data(105)}, {Data(203, 1), Data(202, 1)});
    Mine().AutoTask();
    const auto* window = Game::WindowsMgr().FindWindow<TaskRewardItemWnd>();
    ASSERT_TRUE(window && Until([window] { return window->IsVisible(); }));
    const auto title = [&] { return window->gameObject()->Find<engine::Text>("MissionName")->Value(); };
    const auto pass = [](int frames) {
        while (frames-- > 0) Frame(0.1f);
    };
    std::string told;
    for (const int id : {202, 203}) {
        pass(10);
        const TaskBase* task = TaskBaseManager::instance().Find(id);
        EXPECT_EQ(title(), engine::Format(task->title2, task->name));
        EXPECT_EQ(TextOf(window, "MissionDescText"), task->describe);
        told += Reads(window->gameObject()->Find("ItemContent")) + " ";
        const auto handIn = [&] {
            Click(window->gameObject()->Find("RewardBtn"));
            EXPECT_EQ(Asked<C2L_ReqTaskSubmitCommand>().TaskId, id);
        };
        // Until the server has agreed, nothing is received, and the next task waits.
        handIn();
        Change(TaskOptType::Update, 0, nullptr, TaskUpdateType::SubTaskOne, 1);
        pass(10);
        EXPECT_EQ(title(), engine::Format(task->title2, task->name));
        EXPECT_THAT(Tips(), testing::SizeIs(1));
        handIn();
        Click(window->gameObject()->Find("Close_Button"));  // the window stays until the server has agreed
        pass(10);
        EXPECT_TRUE(window->IsVisible());
        Change(TaskOptType::Del, id, nullptr, TaskUpdateType::SubTaskOne);
        for (const std::string& tip : Tips()) told += tip + " ";
    }
    EXPECT_EQ(told, "800 5 铜币X800 精铁X5 1000 5 铜币X1000 粗制兵谱X5 ");
    pass(10);
    EXPECT_FALSE(window->IsVisible());
}

// A task that waits on the board does not take the place of one that is under way.
TEST_F(Tasks, StandBesideTheHubOncePickedUp) {
    Enter(30);
    constexpr int kInNoTable = 9999;
    Tell({Data(103)}, {Data(kInNoTable)}, {202});
    Change(TaskOptType::Add, 401, Data(401, 1), TaskUpdateType::ItemTaskOne);
    const auto* rows = Open<MainWnd_Mission>(true)->gameObject()->Find("Content");
    std::vector<std::string> names;
    for (const auto& row : rows->Children())
        if (row->ActiveSelf()) names.push_back(row->Find<engine::Text>("MissionName")->Value());
    const auto name = [](int id) { return testing::HasSubstr(TaskBaseManager::instance().Find(id)->name); };
    EXPECT_THAT(names, ElementsAre(name(103), name(401)));
}

TEST_F(Tasks, AreChosenOnTheBoard) {
    Connect();
    Enter(60);
    Say<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = 1'000'000; });
    Tell({Data(105)}, {Data(202, 0, 2'000'000)}, {203});
    auto* board = Game::WindowsMgr().ShowWindow<TaskWnd>(0);
    const TaskWndPlot* page = nullptr;
    ASSERT_TRUE(Until([&] { return (page = board->GetChildWindow<TaskWndPlot>()) && page->IsVisible(); }));
    ComeToRest();
    const auto* list = page->gameObject()->Find<engine::RecyclingList>("MissionView");
    const auto buttons = [&] {
        std::string shown;
        for (const char* name : {"Sure", "Cancel", "Reward", "Goto"})
            if (page->gameObject()->Find(std::string("Button_") + name)->ActiveSelf()) shown += std::string(name) + " ";
        return shown;
    };
    const std::vector<std::pair<int, std::string>> tasks{{0, "Goto "}, {1, "Cancel Goto "}, {2, "Sure "}};
    for (const auto& [row, shown] : tasks) {
        Click(list->CellAt(row));
        EXPECT_EQ(buttons(), shown) << row;
        Say<L2C_RspGameServerTimeClock>([&, row = row](auto& reply) { reply.ServerTime = 1'002'000 + row * 2000; });
        Frame();  // a countdown goes on meanwhile
        EXPECT_TRUE(list->CellAt(row)->Find("SelectBg")->ActiveSelf());
        EXPECT_THAT(TextOf(page, "MissionLimit"), row == 1 ? StartsWith("00:16:") : StartsWith("无"));
    }
    Click(page->gameObject()->Find("Button_Sure"));
    EXPECT_EQ(Asked<C2L_ReqTaskPickUpCommand>().TaskId, 203);

    // A new level brings more tasks while the player reads.
    Say<L2C_RspShowTaskCommand>([](auto& push) { push.ShowTaskId = {203, 204}; });
    Frame();
    ASSERT_TRUE(list->CellAt(3));
    EXPECT_EQ(list->CellAt(3)->Find<engine::Text>("TitleNameText")->Value().find("【支线】"), 0u);
}

class TasksOfTheDay : public Tasks {
protected:
    void SetUp() override {
        Tasks::SetUp();
        Connect();
        Tell({}, {}, {}, {Data(301), Data(303, 2), Data(304, 1)});
        Say<L2C_RspDailyTaskRewardCommand>([](auto& day) {
            day.CurVal = 45;
            for (const int state : {0, 0, 1, 2}) {
                day.Boxs.push_back(std::make_shared<Msg::DailyBox>());
                day.Boxs.back()->Idx = static_cast<int>(day.Boxs.size()) - 1;
                day.Boxs.back()->State = state;
            }
        });
        Mine().CanOperate = true;
        const auto* window = Game::WindowsMgr().ShowWindow<TaskWndActivity>();
        ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
        Asked<C2L_AchievementInfo>();  // the player may have earned an achievement
        Game::Get<GuideController>().ResetGuide();
        ComeToRest();
        view = window->gameObject();
        rows = view->Find("ActView")->Find("Content");
    }

    engine::Node *view = nullptr, *rows = nullptr;
};

// Tasks with a reward come first. A chest is claimed once; before its time it shows what it holds.
TEST_F(TasksOfTheDay, LeadToTheChests) {
    EXPECT_THAT(RowTexts(rows),
                ElementsAre("歇歇脚 在酒楼休息1次（0/1） 500 100 领取", "日常探索 通关3次副本（0/3） 1000 300 前往",
                            "打磨兵器 强化装备1次（0/1） 600 2 已领取"));
    EXPECT_EQ(Pictures(rows->Child(1)->Find("ItemView")), "item_bg_1 copper_coin item_bg_2 experience");
    EXPECT_EQ(Reads(view->Find("ActExp")), "今日活跃 45 20 50 80 100");
    std::vector<std::string> chests;
    for (const char* box : {"Box1", "Box2", "Box3", "Box4"})
        chests.push_back(Marks(view->Find(box), {"Open", "Close", "Message"}));
    EXPECT_THAT(chests, ElementsAre("Close", "Close", "Close Message", "Open"));
    Click(view->Find("Box3"));
    Game::EventMgr().FireNow(OwnedEvent{});
    Say<L2C_RspDailyTaskRewardUpdateCommand>([](auto& points) { points.CurVal = 50; });  // no answer to the claim
    Click(view->Find("Box3"));
    EXPECT_EQ(Asked<C2L_ReqDailyTaskRewardGetCommand>().BoxIndex, 2);
    EXPECT_THAT(Unread(), IsEmpty());
    Say<L2C_RspDailyTaskObtainItemCommand>([](auto& push) { push.Oitem = {Reward(101001, 20)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>()) << "what the chest held";
    Click(view->Find("Box2"));
    EXPECT_TRUE(Shown<ItemDetailsWnd>());
}

TEST_F(TasksOfTheDay, AreClaimedInTheirWindow) {
    engine::Node* claim = rows->Child(0)->Find("Button_Reward");
    Click(claim);
    Click(claim);  // the rewards take a moment to appear
    const auto* rewards = Game::WindowsMgr().FindWindow<RewardItemWnd>();
    ASSERT_TRUE(rewards && Until([&] { return rewards->IsVisible(); }));
    Game::Get<HeartBeatController>().ReqGameServerTimeClock();  // this answer comes while the rewards are shown
    Say<L2C_RspGameServerTimeClock>();
    Frame(5);
    Click(rewards->gameObject()->Find("RewardBtn"));
    EXPECT_EQ(Asked<C2L_ReqTaskSubmitCommand>().TaskId, 304);
    EXPECT_FALSE(Shown<RewardItemWnd>()) << "they were shown once";
    Click(claim);
    EXPECT_FALSE(Shown<RewardItemWnd>()) << "the answer is on its way";
    Change(TaskOptType::Update, 304, Data(304, 2), TaskUpdateType::DailyTaskOne);
    Say<L2C_RspDailyTaskRewardUpdateCommand>([](auto& update) {
        update.Type = Msg::TaskRewardType::Curval;
        update.CurVal = 55;
    });
    Frame();
    EXPECT_THAT(RowTexts(rows),
                ElementsAre("日常探索 通关3次副本（0/3） 1000 300 前往", "打磨兵器 强化装备1次（0/1） 600 2 已领取",
                            "歇歇脚 在酒楼休息1次（0/1） 500 100 已领取"));
    EXPECT_EQ(TextOf(view->Find("ActExp"), "ExpText"), "55");
    EXPECT_FLOAT_EQ(view->Find("ActExp")->Find("Exp")->Get<engine::Slider>()->Value(), 0.55f);
}

TEST_F(TasksOfTheDay, LeaveAHintWhenThereAreNone) {
    const auto hint = [&](const List& daily) {
        Say<L2C_RspDailyTaskListCommand>([&](auto& push) { push.DailyTask = daily; });
        Frame();
        return Reads(view->Find("DailyTask")->Find("NoTask"));
    };
    EXPECT_EQ(hint({}), "今天还没有要做的事");
    EXPECT_EQ(hint({Data(301)}), "");
}

class TasksOnTheBoard : public Tasks {
protected:
    void SetUp() override {
        Tasks::SetUp();
        constexpr int64_t kAllGuides = std::numeric_limits<int64_t>::max();
        Enter(19, [](auto& character) { character.GuideFlag = kAllGuides; });
        Tell({Data(110)}, {Data(203, 1), Data(202)}, {201, 204, 205, 206});
        board = Open<TaskWnd>(0);
        const TaskWndPlot* page = board->GetChildWindow<TaskWndPlot>();
        ASSERT_TRUE(Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        Frame(0.5f);
        task = page->gameObject()->Find("MissionInfo");
        list = page->gameObject()->Find<engine::RecyclingList>("MissionView");
    }

    const TaskWnd* board = nullptr;
    engine::Node* task = nullptr;  // what the board tells of the chosen task
    const engine::RecyclingList* list = nullptr;
};

TEST_F(TasksOnTheBoard, KeepTheirSecretsUntilTheirLevel) {
    EXPECT_EQ(Reads(task),
              "主线任务 未到之时 镇长说，有些事急不得。先把手上的功夫练好。 "
              "目标 历练到20级（当前19） 地点 雁回镇 时限 无");
    EXPECT_EQ(Pictures(task->Find("ItemView")), "");
    ReachLevel(20);
    Frame();
    EXPECT_EQ(Reads(task),
              "主线任务 半夜开市 子时三刻，地下有人吆喝。去看看，但别开口还价。 "
              "目标 打到【吆喝声】（0/2） 地点 地下灯市 时限 无 7000 40 71520 前往");
    EXPECT_EQ(Pictures(task->Find("ItemView")),
              "item_bg_1 copper_coin item_bg_4 ingot item_bg_2 experience item_bg_3 hire_ticket");
    Click(task->Find("Button_Goto"));
    EXPECT_FALSE(board->IsVisible()) << "the way to the task begins";
}

TEST_F(TasksOnTheBoard, TellHowFarTheyAre) {
    ReachLevel(20);
    Frame();
    std::vector<std::string> rows;
    for (int row = 0; row < 4; ++row)
        rows.push_back(Reads(list->CellAt(row)) + " " + Marks(list->CellAt(row), {"SelectBg", "Accept", "Finish"}));
    EXPECT_THAT(rows, ElementsAre("【主线】半夜开市 SelectBg Accept", "【支线】揭榜的人 Finish",
                                  "【支线】老秦的炉子 Accept", "【支线】半盏茶 "));
    Click(list->CellAt(1));
    EXPECT_EQ(Reads(task),
              "支线任务 揭榜的人 招贤帖贴了三天，终于有人来问工钱。 "
              "目标 招募随从1次（0/1） 地点 酒楼门口 时限 无 1000 5 领取奖励");
    Click(task->Find("Button_Reward"));
    EXPECT_TRUE(Shown<TaskRewardItemWnd>());
}

TEST_F(TasksOnTheBoard, ComeAndGoWhileItIsOpen) {
    const auto isMarked = [] {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Task, Build_Child::Subset_0);
    };
    Connect();
    Click(list->CellAt(2));
    EXPECT_EQ(Reads(task),
              "支线任务 老秦的炉子 炉火正旺，别让它白烧。 "
              "目标 强化装备3次（0/3） 地点 铁匠铺 时限 无 800 5 放弃 前往");
    Click(task->Find("Button_Cancel"));
    SayYes();
    EXPECT_EQ(Asked<C2L_ReqTaskGiveUpCommand>().TaskId, 202);
    Change(TaskOptType::Del, 202, nullptr, TaskUpdateType::SubTaskOne);
    Frame();
    EXPECT_THAT(Tips(), ElementsAre("任务已放弃！"));
    EXPECT_TRUE(isMarked()) << "one task is done";
    Change(TaskOptType::Del, 203, nullptr, TaskUpdateType::SubTaskOne);
    Frame();
    EXPECT_FALSE(isMarked());

    Change(TaskOptType::Add, 401, Data(401), TaskUpdateType::ItemTaskOne);
    Frame();
    EXPECT_EQ(Reads(task),
              "悬赏任务 贺大勺的菜单 后厨缺菜，缺得厉害。 "
              "目标 交付白菜和萝卜各5份（0/5） 地点 农场 时限 无 1500 2 放弃 前往");
    EXPECT_FALSE(Mine().CurrentTaskInfo()->mNewtask) << "its effect is played once";
    size_t effects = 0;
    for (int row = 0; row < list->Count(); ++row)
        if (engine::Node* cell = list->CellAt(row)) effects += cell->Find("AcceptRoot")->ChildCount();
    EXPECT_EQ(effects, 1u);
}

// Progress is told line after line, the run's above the player's own.
TEST_F(Tasks, AreToldAboutOneAfterTheOther) {
    using Lines = TipsTaskWnd::Lines;
    const auto* notices = Open<TipsTaskWnd>(Lines{"清剿纸人:1/5", "清剿纸人:2/5"}, Lines{"纸人巷(1/1)"});
    engine::Node* view = notices->gameObject();
    EXPECT_EQ(Reads(view->Find("Fight_Task")) + " " + Reads(view->Find("Individual_Task")), "清剿纸人:1/5 纸人巷(1/1)");
    Frame(1.5f);
    EXPECT_EQ(Reads(view), "清剿纸人:2/5");
    Frame(2.1f);
    EXPECT_EQ(Reads(view), "");
}

// The giver of a task speaks before its reward is shown, and after a guide that is under way.
TEST_F(Tasks, AreTalkedAboutFirst) {
    Game::Get<StoryController>();
    Game::Get<GuideController>().StartGuide(101);
    Tell({Data(102, 1)});
    Mine().AutoTask();
    Frame();
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<TalkWnd>());
    Game::Get<GuideController>().ResetGuide();
    Game::EventMgr().FireNow(TaskEvent::BeginDialogueEvent{});
    const auto* talk = Game::WindowsMgr().FindWindow<TalkWnd>();
    ASSERT_TRUE(talk && Until([talk] { return talk->IsVisible(); }));
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<TaskRewardItemWnd>());
    for (int touches = 0; talk->IsVisible() && touches < 10; ++touches) Click(talk->gameObject()->Find("Image_Mask"));
    const auto* reward = Game::WindowsMgr().FindWindow<TaskRewardItemWnd>();
    EXPECT_TRUE(reward && Until([reward] { return reward->IsVisible(); }));
}

TEST_F(Tasks, AreGivenUpWhenTheirTimeIsOver) {
    Connect();
    Say<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = 1'000'000; });
    Tell({}, {Data(204, 0, 5)});
    for (const int id : {201, 202, 203})
        Change(TaskOptType::Add, id, Data(id, id == 202, 2'000'000), TaskUpdateType::SubTaskOne);
    Mine().TimeStarts = true;
    Frame();
    EXPECT_THAT(Tips(), IsEmpty());
    Say<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = 2'002'000; });
    Frame();
    EXPECT_EQ(Asked<C2L_ReqTaskGiveUpCommand>().TaskId, 201);
    Frame();
    EXPECT_EQ(Asked<C2L_ReqTaskGiveUpCommand>().TaskId, 203) << "202 is finished, 204 was not watched";
    EXPECT_EQ(Tips().size(), 2u);
}

// The chosen task stays chosen when the server sends the whole list anew, as it does every day.
TEST_F(Tasks, AreTheSameInANewList) {
    Say<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = 1'000'000; });
    Tell({}, {Data(201)});
    Change(TaskOptType::Add, 202, Data(202, 0, 2'000'000), TaskUpdateType::SubTaskOne);
    Tell({}, {Data(201), Data(202, 1, 2'000'000)});
    EXPECT_EQ(Mine().CurrentTaskInfo()->TaskId, 202);
    EXPECT_EQ(Mine().CurrentTaskInfo()->mTaskState, TaskState::Fulfil);
    Mine().TimeStarts = true;
    Say<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = 2'002'000; });
    Frame();
    EXPECT_THAT(Tips(), IsEmpty()) << "it is done: its time is over for nobody";
}

// ---- What tasks unlock

class Unlocks : public Tasks {
protected:
    void SetUp() override {
        Tasks::SetUp();
        Mine();
        Game::EventMgr().Subscribe<RemindEvent::FirstTimeOpenEvent>(
            [this](const auto& event) { heard.push_back("open " + std::to_string(static_cast<int>(event.Main))); });
    }
    static FunctionController& Mine() { return Game::Get<FunctionController>(); }
};

// The guild is unlocked at level 12, after task 105.
TEST_F(Unlocks, NeedTheLevelAndTheMainTask) {
    const auto isOpen = [] { return Mine().GetFunctionOpen(ClientBuildingType::Guild); };
    Enter(12);
    EXPECT_FALSE(isOpen()) << "the tasks are not known yet";
    Tell({Data(105)});
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(Mine().GetFunctionOpenText(ClientBuildingType::Guild), "达到12级并完成任务【雁门石桥】后开启");
    Tell({Data(106)});
    EXPECT_TRUE(isOpen());
    Enter(11);
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(Mine().GetFunctionOpen(ClientBuildingType::Guild, 99)) << "nothing locks what no row names";
    EXPECT_FALSE(Mine().GetFunctionOpen(0));
}

TEST_F(Unlocks, AreToldOnceWhenTheyCome) {
    Enter(11);
    Tell({Data(108)});
    Mine().GetNotice();
    Heard();
    ChangeCharacter(Msg::EMdfCharDataFlag::Exp, [](auto& character) { character.Level = 12; });
    EXPECT_THAT(Heard(), IsEmpty());
    ReachLevel(12);
    EXPECT_THAT(Heard(), ElementsAre("open 22", "open 4"));
    ReachLevel(13);
    EXPECT_THAT(Heard(), IsEmpty());

    ReachLevel(14);  // dispatches are unlocked only after task 108
    EXPECT_THAT(Heard(), IsEmpty());
    Change(TaskOptType::Update, 108, Data(109));
    Game::EventMgr().FireNow(TaskEvent::TaskDoneEvent{202});
    EXPECT_THAT(Heard(), ElementsAre("update 109"));
    Game::EventMgr().FireNow(TaskEvent::TaskDoneEvent{108});
    EXPECT_THAT(Heard(), ElementsAre("open 25"));
}

TEST_F(Unlocks, AreNewUntilSomePlaceIsVisited) {
    for (const FunctionBase& row : FunctionBaseManager::instance().Rows()) {
        if (row.unlockNotice == 0) continue;
        const auto main = FirstVisit::ReminderOf(static_cast<ClientBuildingType>(row.functionId));
        const FirstVisit* visit = FirstVisit::Find(main);
        ASSERT_TRUE(visit) << row.desc;
        const std::string place(visit->window.substr(visit->window.rfind('/') + 1));
        EXPECT_TRUE(VurBaseFramework::ResourcesManager::Instance().Exists(
            VurHotfixFramework::ResourcesManager::GetBundleNameByType(EABType::UI, place)))
            << place;
    }
}

TEST_F(Unlocks, AreForecastUpToTheNextLevelThatBringsAny) {
    Enter(12);
    Tell({Data(105)});
    std::vector<std::pair<int, int>> coming;
    for (const FunctionBase* row : Mine().GetNotice()) coming.emplace_back(row->limit, row->firstShow);
    ASSERT_FALSE(coming.empty());
    EXPECT_TRUE(std::ranges::is_sorted(coming));
    EXPECT_EQ(coming.back().first, 14) << "the first level above the player's, and none beyond";
    EXPECT_EQ(std::ranges::count(coming, 12, &std::pair<int, int>::first), 3) << "reached, but behind the main task";
}

TEST_F(Unlocks, AreDescribedBeforeTheyCome) {
    Enter(13);
    Tell({Data(105)});
    Mine().GetNotice();  // the hub asks for it
    engine::Node* view = Open<FunctionMessageWnd>()->gameObject();
    EXPECT_EQ(Reads(view),
              "即将开启 宠物园 竞技场 公会 每日挑战 镶嵌 派遣 饰品 唤来宠物，陪你下迷窟。 "
              "达到10级并完成任务【石雁之庭】后解锁");
    EXPECT_EQ(Pictures(view->Find("Content"), "Icon"),
              "pet_whistle prestige guild_token chest_silver gem_1_1 goose_feather pendant_1");
    EXPECT_TRUE(Sees(view->Find("Content")->Child(0), "SelectBg"));
    Click(view->Find("Content")->Child(2));
    EXPECT_EQ(Reads(view->Find("Ground")),
              "加入公会，学习公会技能，一起挑战公会首领。 达到12级并完成任务【雁门石桥】后解锁");
}

// A dot raised while its feature is locked waits for the unlock.
TEST_F(Unlocks, LetWaitingRedDotsShow) {
    Enter(40);
    auto& remind = Game::Get<RemindController>();
    remind.OpenSign(Build_Bubble::Equip, Build_Child::Subset_0);
    EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Equip, Build_Child::Subset_0));
    Tell({Data(116)});
    EXPECT_TRUE(remind.GetRemindState(Build_Bubble::Equip, Build_Child::Subset_0));
}

}  // namespace

}  // namespace VurHotfixRunTime
