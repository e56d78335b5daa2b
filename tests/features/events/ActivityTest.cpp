#include "features/events/Activity.h"

#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/events/activities/MoneyTreeWnd.h"
#include "features/guide/FunctionMessageWnd.h"
#include "features/remind/RemindController.h"
#include "framework/commands/Requests.h"
#include "protocol/ActTreeCommands.h"
#include "startup/basics/Spans.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kMidnight = 19'676 * kDay;
constexpr int kModule = 28;  // number of a module that begins anew at midnight

class Activities : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(10);
        SetClock(-kHour);
        Hear<Activity::Changed>("changed");
    }
    void TearDown() override {
        Game::ControllerMgr().Reset();  // the clock forgets the test's activities
        FeatureFixture::TearDown();
    }
    static void SetClock(int64_t fromMidnight) {
        Game::Get<HeartBeatController>().ResetGameTime(kMidnight + fromMidnight);
        Frame();
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::WishingWell, Build_Child::Subset_0);
    }
    Activity::Ways Feast(const std::string& name) {
        return {.ask = [this, name] { asked += name; },
                .dot = {{Build_Bubble::WishingWell}},
                .isReady = [] { return true; },
                .windows = {"FunctionMessageWnd"}};
    }

    std::string asked;
};

TEST_F(Activities, EndWhileTheirWindowIsOpen) {
    Activity well(Feast("a"));
    well.Set(true, kMidnight - 2 * kHour, kMidnight);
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
        for (Activity* one : {&tree, &well, &feast, &comeback}) one->Set(true, 0, kMidnight + (one == &comeback));
    SetClock(kHour / 60);
    std::ranges::sort(asked);
    EXPECT_EQ(asked, "abccdd");  // activities with a module are also asked for at the module's hour
}

TEST_F(Activities, GoByTheLastAnswer) {
    Activity well(Feast("a"));
    well.Set(true, kMidnight, kMidnight + 2 * kHour);
    EXPECT_FALSE(well.IsOpen());
    SetClock(0);
    EXPECT_TRUE(well.IsOpen());
    EXPECT_TRUE(IsLit());
    EXPECT_EQ(asked, "a");

    well.Set(true, kMidnight, kMidnight + 3 * kHour);
    SetClock(2 * kHour);
    EXPECT_TRUE(well.IsOpen());
    EXPECT_EQ(asked, "a");

    well.Set(true, kMidnight, kMidnight + 3 * kHour, 11);
    EXPECT_FALSE(well.IsOpen());
    well.Set(false, kMidnight, kMidnight + 3 * kHour);
    EXPECT_FALSE(IsLit());
}

using MoneyTree = FeatureFixture;

TEST_F(MoneyTree, TakesGoldForOneCard) {
    Connect();
    Enter(10, [](Msg::CharacterData& hero) {
        hero.GameMoney = std::make_shared<Msg::GameMoney>();
        hero.GameMoney->GoldVal = 100;
    });
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight);
    Say<L2C_ActTreeInfo>([](auto& tree) {
        tree.IsOpen = true;
        tree.End = kMidnight + kHour;
        tree.Info = {std::make_shared<Msg::GoldInfo>()};
        tree.Info.front()->GoldNeed = 100;
    });
    engine::Node* view = Open<MoneyTreeWnd>()->gameObject();
    EXPECT_TRUE(view->Find("RemainingTime")->ActiveSelf()) << "it is the last day";
    const auto pick = [view](size_t card) {
        const int before = Requests::Count();
        Click(view->Find("MultiplyingPower")->Child(card));
        return Requests::Count() - before;
    };
    EXPECT_EQ(pick(1), 0) << "no gold is in yet";
    Click(view->Find("Button_Input"));
    EXPECT_EQ(pick(1), 1);
    EXPECT_EQ(pick(2), 0);
    Say<L2C_ActTreePay>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_EQ(pick(2), 1) << "refused: the gold is still in";
}

}  // namespace

}  // namespace VurHotfixRunTime
