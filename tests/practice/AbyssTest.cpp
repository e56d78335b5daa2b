#include "practice/PracticeClient.h"
#include "protocol/AbyssCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"

using namespace VurHotfixRunTime;

namespace {

constexpr int kFloor = 8001;

class AbyssTest : public OneCharacterTest {
protected:
    void SetUp() override {
        OneCharacterTest::SetUp();
        client->Receive<L2C_NoticeTransSceneCommand>();
        Command("level 25");
    }
    std::shared_ptr<Msg::AbyssRecord> Entries() {
        return client->Request<C2L_AbyssMapInfoCMD, L2C_AbyssMapInfoCMD>()->AbyssRecord.front();
    }
    int Buy() {
        return client->Request<C2L_AbyssBuyCountCMD, L2C_AbyssBuyCountCMD>([](auto& request) { request.Id = kFloor; })
            ->RetCode;
    }
    void Gather() {
        client->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
            [](auto& request) { request.CheckPoint = kFloor; });
        client->Send<C2L_TeamJudgeStartGameCommand>();
    }
};

}  // namespace

TEST_F(AbyssTest, CountsAndSellsEntries) {
    EXPECT_EQ(Entries()->Count, 0);
    Command("give 101002 70");
    EXPECT_EQ(Buy(), 0);
    EXPECT_EQ(Buy(), 0);
    EXPECT_NE(Buy(), 0) << "two a day";
    EXPECT_EQ(Entries()->PayCount, 2);
    EXPECT_EQ(Entries()->Count, -2);
    Gather();
    const auto run = client->Receive<L2C_NoticePveBattleInfoCommand>();
    const auto used = client->Receive<L2C_AbyssCountUpateCMD>();
    EXPECT_EQ(used->AbyssRecord->Count, -1);

    const auto shown = client->Request<C2L_AbyssMapInfoCMD, L2C_AbyssMapInfoCMD>()->MapInfo.front();
    std::string before, inside;
    shown->WriteTo(before);
    run->MapInfo->Rooms.front()->IsReachable = false;
    run->MapInfo->WriteTo(inside);
    EXPECT_EQ(before, inside) << "the floor that was shown is the one that is entered";
}

TEST_F(AbyssTest, SharesOutWhatABossLeaves) {
    Command("object 4");  // puts the boss at the entrance
    Gather();
    ASSERT_TRUE(client->Receive<L2C_NoticePveBattleInfoCommand>());
    client->Request<C2L_PveBattleReadiedCommand, L2C_NoticePveGameStartCommand>();
    Command("fight 3001");
    ASSERT_TRUE(client->Receive<L2C_NoticeStartFightCommand>());
    while (!client->Request<C2L_AutoChooseCommand, L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag) {
    }
    const auto roll = client->Receive<L2C_AbyssRollEquipCMD>();
    ASSERT_EQ(roll->EquipData.size(), 2u);
    client->Send<C2L_ReenterLastPveBattleCommand>();
    EXPECT_TRUE(client->Receive<L2C_AbyssRollEquipCMD>()) << "who comes back rolls, too";
    const auto choose = [&](int item, bool isGiveUp) {
        client->Send<C2L_AbyssRollChooseCMD>([&](auto& request) {
            request.Idx = item;
            request.IsGiveUp = isGiveUp;
        });
        return client->Receive<L2C_AbyssRollEquipUpdateCMD>()->Info;
    };
    EXPECT_GT(choose(0, false)->RollNum, 0);
    EXPECT_EQ(choose(1, true)->RollNum, 0);
    const auto stop = client->Receive<L2C_AbyssRollStopCMD>();
    EXPECT_EQ(stop->EquipData.front()->Info.front()->State, 1);

    const auto ranking =
        client->Request<C2L_AbyssRankCMD, L2C_AbyssRankCMD>([](auto& request) { request.BossId = 8111; });
    EXPECT_EQ(ranking->Datas->Rank.front()->Team.front()->PlayerId, character->PlayerId) << "faster than everybody";
}
