#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/events/activities/ExchangeController.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/BagCommands.h"
#include "startup/basics/Spans.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kToday = 19'676 * kDay;

TEST(PointExchange, SaysHowFarTheNextStepIs) {
    const std::vector<int32_t> steps{0, 100, 500, 1000};
    struct Case {
        int score, step;
        float way;
    };
    for (const Case& at : {Case{0, 0, 0}, {100, 1, 1 / 3.0f}, {250, 1, (1 + 0.375f) / 3}, {1000, 3, 1}, {2000, 3, 1}}) {
        const auto [step, way] = PointExchangeController::ProgressOf(at.score, steps);
        EXPECT_EQ(step, at.step) << at.score;
        EXPECT_FLOAT_EQ(way, at.way) << at.score;
    }
    EXPECT_EQ(PointExchangeController::ProgressOf(50, {}).step, 0);
}

class Exchanges : public FeatureFixture {};

TEST_F(Exchanges, AreRenewedJustAfterMidnight) {
    Connect();
    Enter(30);
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kToday - 60'000);
    Say<L2C_ActDropExchangeInfoCommand>([](auto& info) {
        info.IsOpen = true;
        info.ActId = 1;
        info.End = kToday + kDay;
    });
    auto& drops = Game::Get<BootyExchangeController>();
    EXPECT_TRUE(drops.IsDropTime());
    Frame();
    clock.ResetGameTime(kToday);
    Frame();
    EXPECT_FALSE(drops.IsDropTime());  // on the event's last day nothing drops any more
    EXPECT_TRUE(drops.Event().IsOpen());
    while (const int opcode = NextRequest().first)  // skips other features' requests at midnight
        if (opcode == kOpcode<C2L_BagDropActCleanCommand>) break;
    Asked<C2L_ActDropExchangeInfoCommand>();
}

}  // namespace

}  // namespace VurHotfixRunTime
