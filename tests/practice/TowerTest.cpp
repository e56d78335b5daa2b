// Tests the practice server's tower.
#include "practice/PracticeClient.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/GMCommands.h"

using namespace VurHotfixRunTime;

namespace {

class TowerTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        client = Join(Login("hero"));
        Enter(*client, hero = Create(*client, "阿雾"));
        Order("level 60");
    }
    void Order(const std::string& order) {
        client->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    auto Info() { return client->Request<C2L_DailyTowerInfoCommand, L2C_DailyTowerInfoCommand>(); }
    template <class Command, class Reply, class Fill>
    int Code(Fill fill) {
        return client->Request<Command, Reply>(fill)->RetCode;
    }
    // Lets the server decide the next layer's fight, and returns the settlement.
    auto Fight() {
        client->Request<C2L_DailyTowerPlayCommand, L2C_DailyTowerPlayCommand>();
        client->Request<C2L_DailyTowerFightReadyCommand, L2C_DailyTowerFightReadyCommand>();
        while (!client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag)
            continue;
        return client->Receive<L2C_DailyTowerSettleCommand>();
    }
    std::unique_ptr<PracticeClient> client;
    int64_t hero = 0;
};

TEST_F(TowerTest, WoundsStayUntilItBeginsAnew) {
    Order("seed 1");
    Info();
    const auto settlement = Fight();
    ASSERT_TRUE(settlement->IsWin);
    EXPECT_FALSE(settlement->Oitem.empty());
    auto info = Info();
    EXPECT_EQ(info->CurLayer, 1);
    ASSERT_EQ(info->State.size(), settlement->Info.size());
    for (size_t index = 0; index < info->State.size(); ++index)
        EXPECT_EQ(info->State[index]->Dead == 1, settlement->Info[index]->IsDead);

    const auto any = [](auto&) {};
    EXPECT_EQ((Code<C2L_DailyTowerResetCommand, L2C_DailyTowerResetCommand>(any)), 0);
    info = Info();
    EXPECT_EQ(info->CurLayer, 0);
    EXPECT_EQ(info->HisLayer, 1);
    EXPECT_TRUE(info->State.empty());
    EXPECT_NE((Code<C2L_DailyTowerResetCommand, L2C_DailyTowerResetCommand>(any)), 0);
}

TEST_F(TowerTest, AFightOverMidnightIsForYesterdaysLayer) {
    Order("seed 1");
    Info();
    Order("tower 1");
    client->Request<C2L_DailyTowerPlayCommand, L2C_DailyTowerPlayCommand>();
    client->Request<C2L_DailyTowerFightReadyCommand, L2C_DailyTowerFightReadyCommand>();
    Order("day 1");
    EXPECT_EQ(Info()->CurLayer, 1);
    while (!client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag) continue;
    const auto settlement = client->Receive<L2C_DailyTowerSettleCommand>();
    EXPECT_EQ(settlement->CurLevel, settlement->IsWin ? 2 : 1);
    EXPECT_EQ(Info()->CurLayer, 0);
}

TEST_F(TowerTest, EveryChestAndBoonIsGivenOnce) {
    Info();
    Order("tower 5");
    const auto chest = [](int layer) { return [=](auto& request) { request.BoxSate = layer; }; };
    EXPECT_EQ((Code<C2L_DailyTowerBoxCommand, L2C_DailyTowerBoxCommand>(chest(5))), 0);
    EXPECT_NE((Code<C2L_DailyTowerBoxCommand, L2C_DailyTowerBoxCommand>(chest(5))), 0);
    EXPECT_NE((Code<C2L_DailyTowerBoxCommand, L2C_DailyTowerBoxCommand>(chest(10))), 0);

    Order("tower 3");
    const auto offered = client->Request<C2L_DailyTowerRandomCommand, L2C_DailyTowerRandomCommand>()->BaseId;
    EXPECT_EQ(offered.size(), 3u);
    EXPECT_EQ((client->Request<C2L_DailyTowerRandomCommand, L2C_DailyTowerRandomCommand>()->BaseId), offered);
    const auto nobodyFell = [&](auto& request) { request.Id = hero; };
    for (int index = 0; index < 3; ++index) {
        if (offered[static_cast<size_t>(index)] == 4) continue;
        const auto take = [=](auto& request) { request.Idx = index; };
        EXPECT_EQ((Code<C2L_DailyTowerRandomUseCommand, L2C_DailyTowerRandomUseCommand>(take)), 0);
        break;
    }
    EXPECT_NE((Code<C2L_DailyTowerRandomUseCommand, L2C_DailyTowerRandomUseCommand>(nobodyFell)), 0);
    EXPECT_EQ(Info()->CurLayer, 4);
}

TEST_F(TowerTest, OnlyThePlayersOwnClimb) {
    Info();
    const auto team = [](std::vector<int64_t> members) {
        return [=](auto& request) { request.DisplayList = members; };
    };
    EXPECT_EQ((Code<C2L_DailyTowerDisplaySetCommand, L2C_DailyTowerDisplaySetCommand>(team({0, hero, 0, 0}))), 0);
    EXPECT_NE((Code<C2L_DailyTowerDisplaySetCommand, L2C_DailyTowerDisplaySetCommand>(team({hero, hero}))), 0);
    EXPECT_NE((Code<C2L_DailyTowerDisplaySetCommand, L2C_DailyTowerDisplaySetCommand>(team({hero, 77}))), 0);
    EXPECT_EQ(Info()->DisplayList, (std::vector<int64_t>{0, hero, 0, 0}));
}

}  // namespace
