#include "clock/HeartBeatController.h"
#include "features/events/EventFixture.h"
#include "features/events/activities/ExchangeController.h"
#include "features/events/activities/ExchangeWnd.h"
#include "features/shops/QuickBuyWnd.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/BagCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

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

class Exchanges : public EventFixture {};

TEST_F(Exchanges, AreRenewedJustAfterMidnight) {
    Connect();
    Enter(30);
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kToday - kMinute);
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
    EXPECT_TRUE(drops.GetActivity().IsOpen());
    SkipTo<C2L_BagDropActCleanCommand>();  // other features also ask at midnight
    Asked<C2L_ActDropExchangeInfoCommand>();
}

TEST_F(Exchanges, TellTheirDaysAndThePlayersRate) {
    Enter(30);
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kToday);
    Say<L2C_ActScoreExchangeInfoCommand>([](auto& info) {
        info.IsOpen = true;
        info.ActId = 1;
        info.Start = kToday - kDay;
        info.End = kToday + 3 * kDay + 5 * kHour + kHour / 2;
        info.Score = 500;
    });
    engine::Node* view = Open<PointExchangeWnd>()->gameObject();
    engine::Node* rates = view->Find("RateBg");
    EXPECT_EQ(TextOf(view, "DurationText"), "11月14日-11月17日");
    EXPECT_EQ(TextOf(view, "TimeText"), "3天5小时");
    EXPECT_THAT(Texts(rates, "RateText"), ElementsAre("1.1", "x1", "x1.1", "x1.2", "x1.5"));
    EXPECT_THAT(Texts(rates->Find("grade"), "Text"), ElementsAre("0", "500", "2000", "5000"));
    EXPECT_EQ(TextOf(rates, "ScoreText"), "500");
    EXPECT_FLOAT_EQ(rates->Find("progress")->Get<engine::Slider>()->Value(), 1 / 3.0f);
    Say<L2C_ActScoreExchangeUpdateCommand>([](auto& push) { push.Score = 2600; });
    EXPECT_EQ(TextOf(rates, "ScoreText"), "2600");
    EXPECT_EQ(TextOf(rates, "RateText"), "1.2");

    EXPECT_FALSE(Sees(view, "Message"));
    Click(view->Find("Button_Rule"));
    EXPECT_TRUE(Sees(view, "Message"));
    EXPECT_THAT(TextOf(view->Find("Message"), "Desc_Text"), testing::HasSubstr("充值"));
    Click(view->Find("bgmask"));
    EXPECT_FALSE(Sees(view, "Message"));
    Say<L2C_ActScoreExchangeInfoCommand>([](auto& info) {
        info.IsOpen = true;
        info.ActId = 1;
        info.End = kToday + 3 * kDay;
    });
    EXPECT_EQ(TextOf(rates, "ScoreText"), "0");
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
}

TEST_F(Exchanges, SellOnWhenNothingMoreIsCollected) {
    Enter(30);
    Game::Get<HeartBeatController>().ResetGameTime(kToday);
    Say<L2C_ActDropExchangeInfoCommand>([](auto& info) {
        info.IsOpen = true;
        info.ActId = 1;
        info.End = kToday + kHour + 30 * kSecond;
    });
    engine::Node* view = Open<BootyExchangeWnd>()->gameObject();
    EXPECT_EQ(TextOf(view, "DurationText"), "掉落时间已结束");
    EXPECT_THAT(TextOf(view, "TimeText"), testing::StartsWith("1小时0分"));
    EXPECT_THAT(TextOf(view, "Desc_Text"), testing::HasSubstr("通关副本"));

    const auto goods = std::make_shared<ShopData>();
    goods->Init(*Game::Get<StoreController>().MyStorBase(StoreController::DropExchange).front(), 0);
    const auto* purchase = Open<QuickBuyWnd>(goods);
    Say<L2C_ActDropExchangeInfoCommand>();
    EXPECT_FALSE(view->ActiveSelf() || purchase->IsVisible()) << "the exchange is over";
}

}  // namespace

}  // namespace VurHotfixRunTime
