#include "practice/PracticeClient.h"

#include "practice/Clock.h"
#include "protocol/EliteBossCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FightCommands.h"
#include "protocol/MailCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "protocol/WorldBossCommands.h"

using namespace VurHotfixRunTime;

namespace {

class BossesTest : public OneCharacterTest {
protected:
    void SetUp() override {
        OneCharacterTest::SetUp();
        client->Receive<L2C_NoticeTransSceneCommand>();
        Command("level 15");  // at this level only one kind of boss appears
    }
    void TearDown() override {
        OneCharacterTest::TearDown();
        practice::Ahead = 0;
    }
    auto Slots() { return client->Request<C2L_EliteBossInfo, L2C_EliteBossInfo>(); }
    auto Call() { return client->Request<C2L_EliteBossCall, L2C_EliteBossCall>(); }
    int Challenge(int slot) {
        return client
            ->Request<C2L_EliteBossChallenge, L2C_EliteBossChallenge>([slot](auto& request) { request.Index = slot; })
            ->RetCode;
    }
};

}  // namespace

TEST_F(BossesTest, ABellCallsOneForAWhile) {
    EXPECT_NE(Call()->RetCode, 0) << "without a bell";
    EXPECT_NE(Challenge(0), 0) << "nobody is there";
    Command("give 130001 4");
    for (const int slot : {0, 1, 2, 0}) {
        const auto call = Call();
        EXPECT_EQ(call->Index, slot);
        EXPECT_GT(call->Info->BossId, 0);
    }
    EXPECT_EQ(Slots()->Count, 5);
    Command("day 2");
    const auto slots = Slots();
    for (const auto& slot : slots->Info) EXPECT_EQ(slot->BossId, 0);
}

TEST_F(BossesTest, ABeatenOneLeavesHisSlot) {
    Command("give 130001 2");
    Call();
    practice::Ahead += 1000;
    const auto leaves = Call()->Info->DeleteTime;
    client->Send<C2L_EliteBossChallenge>([](auto& request) { request.Index = 1; });
    const auto room = client->Receive<L2C_TeamJudgeInfoCommand>();
    EXPECT_EQ(room->EndTime, leaves);
    client->Send<C2L_TeamJudgeStartGameCommand>();
    ASSERT_TRUE(client->Receive<L2C_NoticePveBattleInfoCommand>());
    EXPECT_EQ(Slots()->Count, 4);
    EXPECT_GT(Slots()->Info[1]->BossId, 0) << "he waits until he is beaten";
    Command("finish");
    client->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>();
    EXPECT_EQ(Slots()->Info[1]->BossId, 0);
    EXPECT_GT(Slots()->Info.front()->BossId, 0) << "the other of the same kind";
}

TEST_F(BossesTest, ARoomIsShutWhenHeHasLeft) {
    Command("give 130001 1");
    Call();
    EXPECT_EQ(Challenge(0), 0);
    Command("day 2");
    const auto refusal = client->Request<C2L_TeamJudgeStartGameCommand, L2C_TeamJudgeOptMsgCommand>();
    EXPECT_EQ(refusal->RetCode, static_cast<int>(Msg::ErrorCode::EliteBossIsOverTime));
}

TEST_F(BossesTest, WhoSleepsBeforeTheWorldsBossKeepsNobodyFromHisReward) {
    constexpr int kRanking = 4;  // a row of MailBase
    const auto other = Join(Login("heroine"));
    Enter(*other, Create(*other, "阿云"));
    Command("hour 12");
    for (PracticeClient* one : {client.get(), other.get()}) {
        one->Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 40"; });  // strong enough for a round
        one->Request<C2L_WbStartCommand, L2C_WbStartCommand>();
        one->Send<C2L_WbFightCommand>();
        const auto round = one->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>();
        ASSERT_FALSE(round->RoundReport->FightEndFlag);
    }
    for (int round = 0; round < 5; ++round) {  // enough rounds for one hit
        const auto next = other->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>();
        if (next->RoundReport->FightEndFlag) break;
    }
    other->Request<C2L_LeaveWbCommand, L2C_LeaveWbCommand>();
    Command("hour 13");
    ServerTime(*server).Pass(46, {client.get(), other.get()});
    auto letter = other->Receive<L2C_MailUpdate>();
    while (letter->Mail && letter->Mail->Id != kRanking) letter = other->Receive<L2C_MailUpdate>();
    EXPECT_TRUE(letter->Mail);
}

TEST_F(BossesTest, WhoComesBeforeTheWorldsBossIsThereHimself) {
    const auto followers = client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>();
    client->Send<C2L_RetinueTeamCommand>([&](auto& request) {
        request.RIds = {followers->RetinueList.front()->RId, 1, 0, 0};  // 1: the player, behind the follower
    });
    Command("hour 12");
    EXPECT_EQ((client->Request<C2L_WbStartCommand, L2C_WbStartCommand>()->Data->Uuid), character->PlayerId);
}

TEST_F(BossesTest, TheWorldsBossRemembersWhoFoughtIt) {
    constexpr int kRanking = 4;  // a row of MailBase
    const auto comeBack = [this] {
        client.reset();
        Stop();
        Start();
        client = Join(Login("hero"));
        Enter(*client, character->PlayerId);
    };
    const auto hasLetter = [this] {
        const auto letters = client->Request<C2L_MailList, L2C_MailList>()->Mail;
        return std::ranges::count_if(letters, [](const auto& letter) { return letter->Id == kRanking; }) == 1;
    };
    Command("hour 12");
    ASSERT_EQ((client->Request<C2L_WbStartCommand, L2C_WbStartCommand>()->Result), 0);
    Command("seed 1");  // makes the player hit
    client->Send<C2L_WbFightCommand>();
    for (int round = 0; round < 2; ++round) client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>();
    client->Request<C2L_LeaveWbCommand, L2C_LeaveWbCommand>();
    comeBack();
    const auto info = client->Request<C2L_WbUIinfoCommand, L2C_WbUIinfoCommand>();
    EXPECT_EQ(info->Count, 2);
    EXPECT_GT(info->SelfRank->HurtHp, 0);
    Command("hour 13");
    EXPECT_FALSE(hasLetter());
    comeBack();
    EXPECT_TRUE(hasLetter());
}
