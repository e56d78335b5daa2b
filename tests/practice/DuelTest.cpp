// Tests duels on the practice server, with a client for each side.
#include "practice/PracticeClient.h"
#include "protocol/ChapterCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FightCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"

using namespace VurHotfixRunTime;

namespace {

class DuelTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        for (const char* name : {"阿雾", "阿云"}) {
            clients.push_back(Join(Login(name)));
            ids.push_back(Create(*clients.back(), name));
            Enter(*clients.back(), ids.back());
        }
        Tell(0, "level 60");
        Tell(0, "hour 14");
    }
    void TearDown() override {
        clients.clear();
        PracticeTest::TearDown();
    }
    void Tell(size_t who, const std::string& order) {
        clients[who]->Send<C2L_GMTool>([&](auto& request) { request.GmParam = order; });
    }
    int Look(size_t who) { return clients[who]->Request<C2L_PvpMatchStart, L2C_PvpMatchStart>()->RetCode; }
    // Lets both players search for a duel, and returns the fight as each of them sees it.
    auto Meet() {
        EXPECT_EQ(Look(0), 0);
        EXPECT_EQ(Look(1), 0);
        std::vector<std::shared_ptr<Msg::FightInfoDef>> seen;
        for (const auto& client : clients) seen.push_back(client->Receive<L2C_NoticeStartFightCommand>()->FightInfo);
        return seen;
    }
    std::vector<std::unique_ptr<PracticeClient>> clients;
    std::vector<int64_t> ids;
};

TEST_F(DuelTest, EachAttacksTheOtherAndTheStrongerWins) {
    const auto seen = Meet();
    for (const size_t who : {size_t{0}, size_t{1}}) {
        EXPECT_EQ(seen[who]->Attacker->BattleUnitDatas.front()->OwnerId, ids[who]);
        EXPECT_EQ(seen[who]->Defender->BattleUnitDatas.front()->OwnerId, ids[1 - who]);
    }
    EXPECT_EQ(seen[0]->Defender->BattleOwnerInfo->Name, "阿云");

    for (bool isOver = false; !isOver;) {
        for (const auto& client : clients) client->Send<C2L_AutoChooseCommand>();
        isOver = clients[0]->Receive<L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag;
    }
    const auto won = clients[0]->Receive<L2C_PvpSettleCommand>(), lost = clients[1]->Receive<L2C_PvpSettleCommand>();
    EXPECT_TRUE(won->IsWin);
    EXPECT_GT(won->CurSegmentExp, won->PreSegmentExp);
    EXPECT_FALSE(won->FirstOitem.empty());
    EXPECT_FALSE(lost->IsWin);
    EXPECT_EQ(lost->CurSegmentExp, 0);
}

TEST_F(DuelTest, NobodyChoosesForTheOther) {
    const auto seen = Meet();
    const auto choose = [&](int64_t unit) {
        const auto skill = seen[0]->Attacker->BattleUnitDatas.front()->Skill.front()->SkillId;
        return clients[0]
            ->Request<C2L_ChoseOperationCommand, L2C_ChoseOperationResultCommand>([&](auto& request) {
                request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
                request.OperInfo->DstId = unit;
                request.OperInfo->SkillOper = std::make_shared<Msg::SkillOper>();
                request.OperInfo->SkillOper->SkillID = static_cast<uint32_t>(skill);
            })
            ->Result;
    };
    EXPECT_NE(choose(ids[1]), 0);
    EXPECT_EQ(choose(ids[0]), 0);
}

TEST_F(DuelTest, WhoLostHisConnectionComesBackAndWhoLeavesLoses) {
    Meet();
    clients[1] = nullptr;
    clients[0]->Send<C2L_AutoChooseCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>()) << "the other need not wait";
    clients[1] = Join(Login("阿云"));
    Enter(*clients[1], ids[1]);
    clients[0]->Send<C2L_AutoChooseCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>()) << "nor while he is in the town";
    EXPECT_EQ((clients[1]->Request<C2L_IsInPvpBattleCommand, L2C_IsInPvpBattleCommand>()->Result), 0);
    const auto last = clients[1]->Request<C2L_ReenterLastPvpBattleCommand, L2C_LastPvpBattleInfoCommand>();
    EXPECT_EQ(last->Info->Attacker->BattleUnitDatas.front()->OwnerId, ids[1]);

    clients[1]->Send<C2L_LeavePvpCommand>();
    const auto won = clients[0]->Receive<L2C_PvpSettleCommand>();
    EXPECT_TRUE(won->IsWin && won->IsLeaveTrigger);
    EXPECT_NE((clients[1]->Request<C2L_IsInPvpBattleCommand, L2C_IsInPvpBattleCommand>()->Result), 0);
    const auto none = clients[1]->Request<C2L_ReenterLastPvpBattleCommand, L2C_LastPvpBattleInfoCommand>();
    EXPECT_TRUE(none && !none->Info) << "who still wants to go back hears that it has ended";
}

TEST_F(DuelTest, APhoneThatSleepsIsGivenUpAfterThreeBeats) {
    Meet();
    clients[0]->Send<C2L_AutoChooseCommand>();
    ServerTime time(*server);
    const std::vector<PracticeClient*> both{clients[0].get(), clients[1].get()};
    time.Pass(30, both);
    for (PracticeClient* client : both) client->Send<C2L_ReqGameServerTimeClock>();
    time.Pass(30, both);
    clients[0]->Send<C2L_ReqGameServerTimeClock>();
    time.Pass(16, both);
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>());
}

TEST_F(DuelTest, WhoSetsOutMeanwhileLoses) {
    Meet();
    constexpr int kTutorial = 901;
    clients[1]->Send<C2L_ReqCheckPointStartCommand>([](auto& request) { request.Checkpoint = kTutorial; });
    const auto won = clients[0]->Receive<L2C_PvpSettleCommand>();
    EXPECT_TRUE(won->IsWin && won->IsLeaveTrigger);
}

TEST_F(DuelTest, BeginnersTakeNoPart) {
    constexpr int kOpensAt = 25;
    const auto ranking = clients[0]->Request<C2L_PvpRank, L2C_PvpRank>();
    EXPECT_TRUE(std::ranges::count(ranking->Infos, ids[0], &Msg::PvpRankPlayer::PlayerId));
    for (const auto& player : ranking->Infos) EXPECT_GE(player->PlayerLv, kOpensAt) << player->Name;
}

TEST_F(DuelTest, OutsideOfItsHoursNobodyIsMatched) {
    Tell(0, "hour 16");
    EXPECT_EQ(Look(0), static_cast<int>(Msg::ErrorCode::PvpIsClose));
}

}  // namespace
