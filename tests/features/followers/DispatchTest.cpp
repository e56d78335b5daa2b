#include "clock/HeartBeatController.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/dispatch/DispatchTaskWnd.h"
#include "features/followers/dispatch/DispatchfinishWnd.h"
#include "features/followers/dispatch/RetinueDispatchController.h"
#include "features/remind/RemindController.h"
#include "features/tasks/TaskWnd.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/DispatchRules.h"
#include "tables/catalogue/Followers.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Errands : public FeatureFixture {
protected:
    static constexpr int64_t kNow = 1'772'971'200'000;
    void SetUp() override {
        FeatureFixture::SetUp();
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        Say<L2C_RspTaskListCommand>();
        Enter(30, [](auto& data) {
            data.GameMoney = std::make_shared<Msg::GameMoney>();
            data.GameMoney->GoldVal = 100;
        });
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            for (int unit = 2001; unit <= 2006; ++unit) reply.RetinueList.push_back(Follower(unit + 100, unit));
        });
    }
    static RetinueDispatchController& Mine() { return Game::Get<RetinueDispatchController>(); }
    static std::shared_ptr<Msg::RetinueDispatchTask> Errand(int id, int64_t end = 0, std::vector<int64_t> who = {}) {
        auto errand = std::make_shared<Msg::RetinueDispatchTask>();
        errand->TId = id;
        errand->RId = std::move(who);
        errand->StartTime = end ? 1 : 0;
        errand->EndTime = end;
        return errand;
    }
    static void List(const std::vector<std::shared_ptr<Msg::RetinueDispatchTask>>& errands) {
        Say<L2C_RetinueDispatchTask>([&](auto& reply) { reply.Task = errands; });
    }
    static void Reward(int id, const std::shared_ptr<Msg::RetinueDispatchTask>& next) {
        Say<L2C_RetinueDispatchGetReward>([&](auto& reply) {
            reply.TId = id;
            reply.Task = next;
        });
    }
    static bool Dot() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::RetinueDispatch, Build_Child::Subset_0);
    }
    static size_t Free() { return Mine().GetDispatchRetinue().size(); }
};

TEST_F(Errands, SucceedByWhoIsSent) {
    RetinueDispatchBase errand;
    errand.rate = 2000;
    errand.retinueRate = 500;
    errand.time = 3600;
    errand.num = 30;
    errand.num2 = 600;
    errand.missionCondition.Data = {{{}, 13, 1000}, {{}, 15, 700}};  // two followers of level 20; one with two stars
    const auto who = [](int level, uint32_t steps) {
        auto follower = Follower(1, 2001, level);
        follower->Star = steps;
        return follower;
    };
    const auto odds = [&](std::vector<std::shared_ptr<const Msg::RetinueData>> sent) {
        return DispatchRules::OddsOf(errand, sent).rate;
    };
    EXPECT_EQ(odds({}), 0);
    EXPECT_EQ(odds({who(20, 1), who(19, 1)}), 3000);
    EXPECT_EQ(odds({who(20, 1), who(20, 3)}), 4000);
    EXPECT_EQ(odds({who(20, 1), who(20, 4)}), 4700);
    EXPECT_EQ(DispatchRules::Duration(errand, 4000), 3'000'000);
    EXPECT_EQ(DispatchRules::HurryPrice(errand, 3'601'500), 7);
}

TEST_F(Errands, KeepFollowersBusyUntilTheRewardIsTaken) {
    List({Errand(1, kNow - 1, {2101}), Errand(1, kNow - 1, {2102}), Errand(2, kNow + 5000, {2103, 2104}), Errand(3)});
    EXPECT_EQ(Mine().GetAllDispatchInfo().Count(), 3u);
    EXPECT_EQ(Free(), 3u);
    EXPECT_TRUE(Dot());

    Reward(1, Errand(1));  // the next errand is of the same kind
    EXPECT_EQ(Free(), 3u);
    EXPECT_TRUE(Shown<DispatchfinishWnd>());
    ASSERT_TRUE(Mine().GetDispatchInfo(1));
    EXPECT_FALSE(Mine().GetDispatchInfo(1)->Dispatching());
    EXPECT_EQ(Free(), 4u);
    EXPECT_FALSE(Dot());

    Say<L2C_RetinueDispatchCancel>([](auto& reply) { reply.Task = Errand(2); });
    EXPECT_EQ(Free(), 6u);
    Game::Get<RetinueDispatchController>().Reset();
    EXPECT_TRUE(Mine().GetAllDispatchInfo().Empty()) << "they belong to the character";
}

TEST_F(Errands, BringMoreWhenTheyGoPerfectly) {
    constexpr int kCopper = 101001, kTicket = 120001;
    List({Errand(1, kNow - 1, {2102})});
    Say<L2C_RetinueDispatchGetReward>([](auto& reply) {
        reply.TId = 1;
        reply.IsPerfect = true;
        reply.Exp = 35;
        reply.Oitem = {::Reward(kCopper, 500)};
        reply.Extra = {::Reward(kTicket, 3)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<DispatchfinishWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    engine::Node* view = window->gameObject();
    EXPECT_EQ(TextOf(view->Find("RewardContent"), "Text_Num"), "500");
    EXPECT_EQ(TextOf(view->Find("ExtraContent"), "Text_Num"), "3");
    engine::Node* follower = view->Find("RetinueContent")->Child(0);
    EXPECT_EQ(TextOf(follower, "ExpText"), "+35");
    EXPECT_FLOAT_EQ(follower->Find("Exp")->Get<engine::Slider>()->Value(), 0.5f) << "level 1 needs 70";
}

TEST_F(Errands, AskWhatHurryingHasBrought) {
    Connect();
    Mine().ReqRetinueDispatchDone(2);
    EXPECT_EQ(Asked<C2L_RetinueDispatchDone>().TId, 2);
    Asked<C2L_RetinueDispatchTask>();
}

TEST_F(Errands, AreChosenAndPaidInTheirWindow) {
    Connect();
    // Errand 6 takes longer than errand 1.
    List({Errand(1), Errand(6), Errand(2, kNow + 9'000'000, {2101}), Errand(3, kNow + 3'000'000, {2102})});
    const auto* window = Open<TaskWnd>(1);
    const WindowBase* page = window->GetChildWndByName("DispatchTaskWnd");
    ASSERT_TRUE(Until([&] { return page->IsVisible() && !page->IsLoading(); }));
    Frame(0.1f);
    engine::Node* view = page->gameObject();
    const auto row = [&](int index) { return view->Find("TaskTabContent")->Find("Content")->Child(index); };
    const auto name = [](int id) { return RetinueDispatchBaseManager::instance().Find(id)->name; };
    for (const auto& [index, id] : {std::pair(0, 3), {1, 2}, {2, 6}, {3, 1}})
        EXPECT_EQ(TextOf(row(index), "TitleNameText"), name(id));

    Click(row(3));  // this click ends a guide
    NextRequest();
    Frame(0.3f);
    Click(row(3));
    Click(view->Find("Button_Send"));  // no follower is picked
    EXPECT_THAT(Tips(), ElementsAre("请先选择一名随从！"));
    engine::Node* followers = view->Find("DispatchView")->Find("Content");
    for (int index = 0; index < 4; ++index) Click(followers->Child(index));
    EXPECT_THAT(Tips(), IsEmpty());
    const auto isMet = [&](int wish) {
        return view->Find("TaskCondition")->Child(wish)->Find("ActiveObj")->ActiveSelf();
    };
    EXPECT_TRUE(isMet(0)) << "somebody with quick feet";
    EXPECT_FALSE(isMet(1)) << "nobody is strong enough";
    EXPECT_EQ(TextOf(page, "Probability"), "75%");
    Click(view->Find("Button_Send"));
    const auto sent = Asked<C2L_RetinueDispatch>();
    EXPECT_EQ(sent.TId, 1);
    EXPECT_EQ(sent.RId.size(), 4u);

    Click(view->Find("Button_Flush"));
    Click(row(2));  // the open question is still about errand 1
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    EXPECT_EQ(Asked<C2L_RetinueDispatchChange>().TId, 1);
    Click(row(0));
    Click(followers->Child(0));
    EXPECT_THAT(Tips(), ElementsAre("该任务正在派遣中！"));
}

TEST_F(Errands, AChangedOneShowsWhatCameForIt) {
    Connect();
    Game::Get<CharacterDataController>().SetGuideFlag(-1);
    List({Errand(1), Errand(6), Errand(3)});
    const auto* window = Open<TaskWnd>(1);
    const WindowBase* page = window->GetChildWndByName("DispatchTaskWnd");
    ASSERT_TRUE(Until([&] { return page->IsVisible() && !page->IsLoading(); }));
    Frame(0.1f);
    Click(page->gameObject()->Find("TaskTabContent")->Find("Content")->Child(2));
    const auto name = [](int id) { return RetinueDispatchBaseManager::instance().Find(id)->name; };
    EXPECT_EQ(TextOf(page, "TaskName"), name(1));
    Say<L2C_RetinueDispatchChange>([](auto& reply) {
        reply.TId = 1;
        reply.Task = Errand(7);
    });
    Frame();
    EXPECT_THAT(Mine().GetAllDispatchInfo().Keys(), ElementsAre(7, 6, 3));
    EXPECT_EQ(TextOf(page, "TaskName"), name(7));
    const auto& row = *RetinueDispatchBaseManager::instance().Find(7);
    EXPECT_EQ(TextOf(page, "TaskStory"), row.story);
    EXPECT_THAT(TextOf(page, "EXPText"), HasSubstr(std::to_string(row.exp)));
    Click(page->gameObject()->Find("Button_Flush"));
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    EXPECT_EQ(Asked<C2L_RetinueDispatchChange>().TId, 7);
}

}  // namespace

}  // namespace VurHotfixRunTime
