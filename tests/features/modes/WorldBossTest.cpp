#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "features/modes/worldboss/WorldBossWnd.h"
#include "protocol/ErrorCode.h"
#include "protocol/WorldBossCommands.h"
#include "startup/basics/Spans.h"
#include "ui/shared/CommonHelper.h"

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

}  // namespace

}  // namespace VurHotfixRunTime
