#include "practice/PracticeClient.h"
#include "protocol/DailyChallengeCommands.h"
#include "protocol/GMCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/TaskCommands.h"

using namespace VurHotfixRunTime;

namespace {

class ChallengeTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        character = Create(*client, "阿雾");
        Enter(*client, character);
        Tell("level 12");
        Tell("story 108");
    }
    void TearDown() override {
        client.reset();
        PracticeTest::TearDown();
    }
    void Tell(const std::string& order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    auto Play(int id, bool isQuick) {
        return client->Request<C2L_DailyChallengePlay, L2C_DailyChallengePlay>([&](auto& request) {
            request.TmpId = id;
            request.IsQuick = isQuick;
        });
    }
    int Buy() {
        return client
            ->Request<C2L_DailyChallengeBuyCount, L2C_DailyChallengeBuyCount>(
                [](auto& request) { request.BuyTppe = 1; })
            ->RetCode;
    }
    std::shared_ptr<Msg::L2C_DailyChallengeInfo> Info() {
        return client->Request<C2L_DailyChallengeInfo, L2C_DailyChallengeInfo>();
    }

    int Gold() const {
        const auto money = Enter(*client, character)->GameMoney;
        return money->GoldVal + money->UbGoldVal;
    }

    std::unique_ptr<PracticeClient> client;
    int64_t character = 0;
};

}  // namespace

TEST_F(ChallengeTest, OpensOneAfterTheOther) {
    EXPECT_EQ(Info()->State.at(0), 1);
    EXPECT_NE(Play(1, false)->RetCode, 0) << "the first one comes first";
    EXPECT_NE(Play(0, true)->RetCode, 0) << "nor can it be swept";
    EXPECT_EQ(Play(0, false)->CopperCount->PlayCount, 2);
    Tell("finish");
    client->Send<C2L_SettleInfoCommand>();
    const auto change = client->Receive<L2C_DailyChallengeUpdateState>();
    EXPECT_EQ(change->State.size(), 2u);
    EXPECT_EQ(Info()->State.at(0), 2);
    EXPECT_EQ(Info()->State.at(1), 1);
    EXPECT_FALSE(Play(0, true)->Oitem.empty());

    const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>();
    constexpr int kOneChallenge = 306;
    const auto task = std::ranges::find(tasks->DailyTask, kOneChallenge, [](const auto& one) { return one->TaskId; });
    ASSERT_NE(task, tasks->DailyTask.end());
    EXPECT_EQ((*task)->State, 1) << "the day's task counts it";
}

TEST_F(ChallengeTest, SellsPlaysUntilMidnight) {
    Tell("give 101002 200");
    const int gold = Gold();
    for (int time = 0; time < 3; ++time) EXPECT_EQ(Buy(), 0);
    EXPECT_NE(Buy(), 0);
    EXPECT_EQ(gold - Gold(), 20 + 40 + 80);
    EXPECT_EQ(Info()->CopperCount->PlayCount, 6);
    Tell("day 1");
    EXPECT_EQ(Info()->CopperCount->PlayCount, 3);
    EXPECT_EQ(Info()->CopperCount->BuyCount, 3);
}
