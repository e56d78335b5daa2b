#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "features/modes/worldboss/WorldBossWnd.h"
#include "protocol/ErrorCode.h"
#include "protocol/WorldBossCommands.h"
#include "startup/basics/Spans.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

constexpr int64_t kMidnight = 19'676 * kDay;

class WorldBosses : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        SetClock(12);
    }
    static WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
    static void SetClock(int hour) { Game::Get<HeartBeatController>().ResetGameTime(kMidnight + hour * kHour + 1000); }
    static void Tell(int fights) {
        Say<L2C_WbUIinfoCommand>([&](auto& info) { info.Count = fights; });
    }
};

TEST_F(WorldBosses, TellWhyOneCannotEnter) {
    auto* window = Game::WindowsMgr().ShowWindow<WorldBossWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // the window pops open
    const auto answer = [&] {
        Click(window->gameObject()->Find("Join"));
        return Tips();
    };
    const auto says = [](int text) { return ElementsAre(CommonHelper::GetTranslate(text)); };

    Tell(0);
    EXPECT_THAT(answer(), says(827));
    SetClock(15);
    EXPECT_THAT(answer(), says(826));
    SetClock(12);
    Tell(1);
    Boss().OnLeft();
    EXPECT_EQ(Boss().SecondsOfPause(), 30);
    EXPECT_THAT(answer(), says(828));

    Connect();
    Game::Get<HeartBeatController>().ResetGameTime(kMidnight + 12 * kHour + 600'000);
    EXPECT_THAT(answer(), ElementsAre());
    Asked<C2L_WbStartCommand>();
}

// The boss comes at twelve o'clock, and stays for an hour.
TEST_F(WorldBosses, CountDownToTheirComingAndThenToTheirLeaving) {
    for (const auto& [hour, time] : {std::pair(10, "距离开始 01:59:5"), {12, "距离结束 00:59:5"}}) {
        SetClock(hour);
        EXPECT_THAT(TextOf(Open<WorldBossWnd>(), "TimeText"), testing::StartsWith(time));
        Game::WindowsMgr().CloseWindow<WorldBossWnd>();
    }
}

TEST_F(WorldBosses, ARefusedEntryLeavesNothingBehind) {
    Say<L2C_WbStartCommand>([](auto& reply) {
        reply.Result = static_cast<int>(Msg::ErrorCode::WorldBossStartError);
        reply.Data = std::make_shared<Msg::BattleUnitData>();
    });
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(831)));
    EXPECT_FALSE(Boss().Data());
    Say<L2C_WbStartCommand>([](auto& reply) { reply.Data = std::make_shared<Msg::BattleUnitData>(); });
    EXPECT_TRUE(Boss().Data());
}

// The boss's health falls while the player still walks about before him.
TEST_F(WorldBosses, ShowTheirHealthAsItFalls) {
    Say<L2C_WbUIinfoCommand>([](auto& info) {
        info.BossInfo = std::make_shared<Msg::BossInfo>();
        info.BossInfo->PercentHp = 1;
    });
    auto* window = OpenWindow("WorldBossFightingWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    const auto health = [&] { return TextOf(window->gameObject()->Find("Slider_Hp1"), "Text"); };
    EXPECT_EQ(health(), "100%");
    Say<L2C_BossInfoCommand>([](auto& boss) { boss.PercentHp = 40; });
    EXPECT_EQ(health(), "40%");
}

}  // namespace

}  // namespace VurHotfixRunTime
