#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/events/season/CombatTrialWnd_Buy1.h"
#include "features/events/season/SeasonController.h"
#include "features/remind/RemindController.h"
#include "framework/commands/Requests.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/SeasonCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Draws.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kToday = 19'676 * kDay;

class Seasons : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        Game::Get<HeartBeatController>().ResetGameTime(kToday);
    }
    static SeasonController& Season() { return Game::Get<SeasonController>(); }
    static void Tell(int level, int64_t taken) {
        Say<L2C_SeasonPassInfoCommand>([=](auto& season) {
            season.ActId = 1;
            season.Level = level;
            season.NormalRewardState = taken;
            season.StartTime = kToday - kDay;
            season.EndTime = kToday + kDay;
        });
    }
    static bool IsLit() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::CombatTrial, Build_Child::Subset_0);
    }
};

TEST_F(Seasons, CallWhileARewardOfAReachedLevelWaits) {
    EXPECT_EQ(Season().Level(), 1);
    EXPECT_FALSE(Season().Event().IsOpen());
    Tell(3, 0b110);
    EXPECT_TRUE(IsLit());
    Say<L2C_SeasonPassGetCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_TRUE(IsLit());
    Say<L2C_SeasonPassGetCommand>([](auto& reply) { reply.NormalRewardState = 0b1110; });
    EXPECT_FALSE(IsLit());
    Say<L2C_SeasonPassRechargeStateCommand>([](auto& push) { push.RechargeState = 1; });
    EXPECT_TRUE(IsLit());  // the pass's rewards can be taken
    Game::Get<HeartBeatController>().ResetGameTime(kToday + kDay);
    Frame();
    EXPECT_FALSE(IsLit());
}

// When goals are reached, the client asks once for the new points: the server doesn't send them by itself.
TEST_F(Seasons, AskWhatAGoalHasBrought) {
    Connect();
    Say<L2C_SeasonPassInfoCommand>([](auto& season) {
        season.ActId = 1;
        for (const int goal : {1, 2}) Records::Add(season.DayEvent).EventId = goal;
    });
    const auto count = [](int goal, int count) {
        Say<L2C_SeasonPassEventUpdateCommand>([=](auto& push) {
            push.SType = Msg::SPT_Type::SeasonPassTaskDay;
            auto& entry = Records::Add(push.DayEvent);
            entry.EventId = goal;
            entry.EventCount = count;
        });
    };
    const int asked = Requests::Count();
    count(1, SeasonPassEventBaseManager::instance().Find(1)->count - 1);
    EXPECT_EQ(Requests::Count(), asked);
    for (const int goal : {1, 2, 1}) count(goal, 1000);
    EXPECT_EQ(Requests::Count(), asked + 1) << "one answer tells of all";
    Asked<C2L_SeasonPassInfoCommand>();
}

// An answer with a price doesn't name its level: it is ignored if the player has chosen another level since his
// request.
TEST_F(Seasons, PriceTheChosenLevelOnly) {
    Connect();
    Tell(7, 0);
    auto* window = Open<CombatTrialWnd_Buy1>();
    const auto wait = [] {
        for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
    };
    const auto answer = [](int cost) { Say<L2C_SeasonPassLvUpCostCommand>([=](auto& price) { price.Cost = cost; }); };
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 8);
    Click(window->gameObject()->Find("Add_Btn"));
    answer(50);
    EXPECT_EQ(TextOf(window, "CostText"), "???");
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 9);
    for (int pause = 0; pause < 3; ++pause) wait();
    Say<L2C_RspGameServerTimeClock>();
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 9) << "the answer was lost";
    answer(100);
    EXPECT_EQ(TextOf(window, "CostText"), "100");

    Click(window->gameObject()->Find("Add_Btn"));
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 10);
    Say<L2C_SeasonPassLvUpCostCommand>([](auto& price) { price.RetCode = 7; });
    for (int pause = 0; pause < 3; ++pause) wait();
    Click(window->gameObject()->Find("Add_Btn"));
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 11) << "the same question has the same answer";
    Click(window->gameObject()->Find("Add_Btn"));
    Say<L2C_SeasonPassLvUpCostCommand>([](auto& price) { price.RetCode = 7; });
    wait();
    EXPECT_EQ(Asked<C2L_SeasonPassLvUpCommand>().Level, 12) << "the former one was refused";
}

}  // namespace

}  // namespace VurHotfixRunTime
