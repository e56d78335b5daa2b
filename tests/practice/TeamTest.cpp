#include "battle/fight/FightState.h"
#include "practice/PracticeClient.h"
#include "protocol/AbyssCommands.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/BuildCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/GMCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/NewTeamCommands.h"
#include "protocol/PVECampCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/SearchMapCommands.h"
#include "protocol/Units.h"

using namespace VurHotfixRunTime;

namespace {

using Msg::TeamJudgeUpdateType;
constexpr int kDungeon = 1031, kAbyss = 8001;

// Sets up two players in the town.
class TeamTest : public PracticeTest {
protected:
    void SetUp() override {
        PracticeTest::SetUp();
        for (const char* name : {"阿雾", "阿云"}) {
            auto& client = *clients.emplace_back(Join(Login(name)));
            ids.push_back(Create(client, name));
            Enter(client, ids.back());
            client.Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 20"; });
        }
    }
    void TearDown() override {
        clients.clear();
        PracticeTest::TearDown();
    }
    // Lets the first player open a room, and the second one join it.
    int64_t Gather(int dungeon = kDungeon) {
        const auto room = clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
            [=](auto& request) { request.CheckPoint = dungeon; });
        const auto joined = clients[1]->Request<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeInfoCommand>(
            [&](auto& request) { request.TeamId = room->TeamId; });
        EXPECT_EQ(joined->TeamMember.size(), 2u);
        EXPECT_EQ(Update(0)->Member->MemberId, ids[1]);
        return room->TeamId;
    }
    void SetOut(int64_t follower = 0, int dungeon = kDungeon) {
        Gather(dungeon);
        if (follower) {
            clients[0]->Send<C2L_TeamJudgeAddRetinueCommand>([=](auto& request) { request.RetinueId = follower; });
            EXPECT_EQ(Update(0)->Member->MemberId, follower);
        }
        clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
        EXPECT_EQ(Refused(0), 10140);  // not everybody is ready
        clients[1]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
        EXPECT_TRUE(Update(0)->IsReady);
        clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
        for (const auto& client : clients) {
            const auto run = client->Receive<L2C_NoticePveBattleInfoCommand>();
            EXPECT_EQ(run->Teammates.size(), follower ? 3u : 2u);
            client->Send<C2L_PveBattleReadiedCommand>();
        }
        for (const auto& client : clients) ASSERT_TRUE(client->Receive<L2C_NoticePveGameStartCommand>());
    }
    // Brings a player back to the town who has closed the game without leaving his team.
    void Restart(int client) {
        clients[client] = Join(Login(client == 0 ? "阿雾" : "阿云"));
        Enter(*clients[client], ids[client]);
    }
    void Command(int client, const std::string& what) {
        clients[client]->Send<C2L_GMTool>([&](auto& request) { request.GmParam = what; });
    }
    void EnterAbyss() {
        for (const int client : {0, 1}) Command(client, "level 60");
        Command(0, "object 4");  // puts the abyss's boss at the entrance
        SetOut(0, kAbyss);
    }
    // Beats a boss of the abyss, with both players.
    void BeatBoss() {
        Command(0, "fight 3001");
        for (const auto& client : clients) ASSERT_TRUE(client->Receive<L2C_NoticeStartFightCommand>());
        for (bool isOver = false; !isOver;) {
            for (const auto& client : clients) client->Send<C2L_AutoChooseCommand>();
            isOver = clients[0]->Receive<L2C_NoticeRoundReportCommand>()->RoundReport->FightEndFlag;
        }
    }
    // Rolls dice for an item, or gives it up.
    void Choose(int client, int item, bool isGiveUp) {
        clients[client]->Send<C2L_AbyssRollChooseCMD>([=](auto& request) {
            request.Idx = item;
            request.IsGiveUp = isGiveUp;
        });
    }
    std::shared_ptr<Msg::L2C_TeamJudgeInfoUpdate> Update(int client) {
        return clients[client]->Receive<L2C_TeamJudgeInfoUpdateCommand>();
    }
    int Refused(int client) { return clients[client]->Receive<L2C_TeamJudgeOptMsgCommand>()->RetCode; }

    std::vector<std::unique_ptr<PracticeClient>> clients;
    std::vector<int64_t> ids;
};

}  // namespace

TEST_F(TeamTest, RoomsOutliveTheirLeader) {
    Gather();
    clients[1]->Send<C2L_TeamJudgeKickCommand>();
    EXPECT_EQ(Refused(1), 10075);  // only the leader may remove somebody
    clients[0]->Send<C2L_TeamJudgeExitCommand>();
    EXPECT_EQ(Update(0)->Type, TeamJudgeUpdateType::ExitTeam);
    EXPECT_THAT(Update(1)->Index, testing::ElementsAre(0));
    EXPECT_EQ(Update(1)->LeaderId, ids[1]);
    clients[1].reset();  // the second player's connection breaks
    EXPECT_TRUE((clients[0]->Request<C2L_TeamJudgeInfoCommand, L2C_TeamJudgeInfoCommand>()->IsNotExist));
}

TEST_F(TeamTest, WhoAsksSomebodyAlongHearsWhyHeCannotCome) {
    const auto create = [](auto& request) { request.CheckPoint = kDungeon; };
    const auto ask = [&] {
        clients[0]->Send<C2L_TeamJudgeAskCommand>([&](auto& request) { request.PlayerIdList = {ids[1]}; });
    };
    clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(create);
    ask();
    EXPECT_EQ(clients[1]->Receive<L2C_TeamJudgeAskCommand>()->PlayerId, ids[0]);
    clients[1]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(create);
    ask();
    EXPECT_EQ(Refused(0), 10134);  // the invited player has a team of his own
    clients[1]->Request<C2L_TeamJudgeExitCommand, L2C_TeamJudgeInfoUpdateCommand>();
    clients[1]->Request<C2L_SearchMapStartGameCommand, L2C_SearchMapStartGameCommand>();
    ask();
    EXPECT_EQ(Refused(0), 10115);  // the invited player is in the wilds
    clients[1]->Request<C2L_SearchMapLeaveGameCommand, L2C_SearchMapLeaveGameCommand>();
    clients[1]->Request<C2L_ArenaStart, L2C_NoticeArenaSettle>();
    ask();
    EXPECT_EQ(Refused(0), 10115);  // the invited player watches his fight, which the server has settled
    clients[1]->Request<C2L_ArenaExit, L2C_NoticeTransSceneCommand>();
    ask();
    EXPECT_TRUE(clients[1]->Receive<L2C_TeamJudgeAskCommand>());
    clients[1]->Request<C2L_QuitGame, L2C_QuitGame>();
    ask();
    EXPECT_EQ(Refused(0), 10049);  // the invited player has quit the game
}

TEST_F(TeamTest, WhoLeadsHearsThatItIsAnotherWhoCannotSetOut) {
    Gather();
    clients[1]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
    EXPECT_TRUE(Update(0)->IsReady);
    clients[1]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "give 102001--6"; });  // takes all stamina
    clients[1]->Request<C2L_TeamJudgeInfoCommand, L2C_TeamJudgeInfoCommand>();
    clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
    EXPECT_EQ(Refused(0), 10101);
}

TEST_F(TeamTest, RunsBelongToEverybodyInThem) {
    SetOut();

    clients[0]->Send<C2L_GMTool>(
        [](auto& request) { request.GmParam = "fight 153002"; });  // enemies of level 15 outlast a round
    for (const auto& client : clients) ASSERT_TRUE(client->Receive<L2C_NoticeStartFightCommand>());
    for (const auto& client : clients) client->Send<C2L_AutoChooseCommand>();
    const auto round = [&](int client) {
        const auto notice = clients[client]->Receive<L2C_NoticeRoundReportCommand>();
        return notice ? static_cast<int>(notice->RoundReport->Round) : 0;
    };
    EXPECT_EQ(round(0), 1);
    EXPECT_EQ(round(1), 1);

    // Nobody waits for a player who has gone; the other players are told that he has decided.
    const auto decided = [&] { return clients[0]->Receive<L2C_NoticeOperationCommand>()->PlayerId; };
    clients[0]->Send<C2L_AutoChooseCommand>();
    EXPECT_THAT(decided(), testing::ElementsAre(ids[0]));
    clients[1].reset();
    EXPECT_THAT(decided(), testing::ElementsAre(ids[1]));
    EXPECT_EQ(round(0), 2);
}

TEST_F(TeamTest, WhoGivesUpAFightLeavesItToTheOthers) {
    SetOut();
    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "fight 153002"; });
    ASSERT_TRUE(clients[0]->Receive<L2C_NoticeStartFightCommand>());
    clients[0]->Send<C2L_AutoChooseCommand>();
    clients[1]->Send<C2L_ExitInstanceCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>());
}

TEST_F(TeamTest, WhoLeavesARealmWithHisLootLeavesTheClimbToTheOthers) {
    constexpr int kRealm = 1011;
    for (const auto& client : clients)
        for (const char* price : {"give 108001 3", "give 102001 3"})
            client->Send<C2L_GMTool>([=](auto& request) { request.GmParam = price; });
    SetOut(0, kRealm);
    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "finish"; });
    ASSERT_TRUE(clients[1]->Receive<L2C_NotifyPveEnterNextInstanceCommand>());
    clients[1]->Send<C2L_LeaveTeamCommand>();
    EXPECT_TRUE(clients[1]->Receive<L2C_NotifyMijingSettleInfoCommand>());
    const auto gone = clients[0]->Receive<L2C_PveNoticeUpdateMembersCommand>();
    ASSERT_TRUE(gone && !gone->Data.empty());
    EXPECT_EQ(gone->Data[0]->Uuid, ids[1]);
}

// The first player has fallen, and the second one's connection breaks: the server still plays the fight to its end.
TEST_F(TeamTest, WhoHasFallenSeesTheFightToItsEnd) {
    clients[1]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 60"; });
    SetOut();
    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "fight 603002"; });
    FightState fight(*clients[0]->Receive<L2C_NoticeStartFightCommand>()->FightInfo);
    while (fight.Find(ids[0])) {  // the unit in front is struck first
        for (const auto& client : clients) client->Send<C2L_AutoChooseCommand>();
        fight.ApplyReport(*clients[0]->Receive<L2C_NoticeRoundReportCommand>()->RoundReport);
    }
    ASSERT_TRUE(fight.Find(ids[1]) && !fight.Defenders().empty());
    clients[1].reset();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeEndFightCommand>());
}

// Setting out with a team ends the player's earlier fight: otherwise his choices would still go to that fight.
TEST_F(TeamTest, WhoSetsOutLeavesTheFightThatHeIsIn) {
    clients[1]->Request<C2L_DailyTowerInfoCommand, L2C_DailyTowerInfoCommand>();
    clients[1]->Request<C2L_DailyTowerFightReadyCommand, L2C_DailyTowerFightReadyCommand>();
    SetOut();
    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "fight 153002"; });
    for (const auto& client : clients) ASSERT_TRUE(client->Receive<L2C_NoticeStartFightCommand>());
    for (const auto& client : clients) client->Send<C2L_AutoChooseCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>());
}

// Setting out on a run ends a player's fight in the arena, so that he can be invited again after the run.
TEST_F(TeamTest, WhoIsBackFromARunCanBeInvited) {
    clients[1]->Request<C2L_ArenaStart, L2C_NoticeArenaSettle>();
    SetOut();
    for (const auto& client : clients) client->Send<C2L_ExitInstanceCommand>();
    EXPECT_TRUE((clients[1]->Request<C2L_TeamJudgeInfoCommand, L2C_TeamJudgeInfoCommand>()->IsNotExist));
    clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
        [](auto& request) { request.CheckPoint = kDungeon; });
    clients[0]->Send<C2L_TeamJudgeAskCommand>([&](auto& request) { request.PlayerIdList = {ids[1]}; });
    EXPECT_TRUE(clients[1]->Receive<L2C_TeamJudgeAskCommand>());
}

TEST_F(TeamTest, WhoIsGoneWhileItLoadsHoldsNobodyUp) {
    Gather();
    clients[1]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
    EXPECT_TRUE(Update(0)->IsReady);
    clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
    ASSERT_TRUE(clients[0]->Receive<L2C_NoticePveBattleInfoCommand>());
    clients[0]->Send<C2L_PveBattleReadiedCommand>();
    clients[1].reset();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticePveGameStartCommand>());
}

// The team doesn't wait for a player who is back in the town, where he is asked whether to return to the run.
TEST_F(TeamTest, WhoIsBackInTheTownHoldsNobodyUp) {
    Gather();
    clients[1]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
    EXPECT_TRUE(Update(0)->IsReady);
    clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
    ASSERT_TRUE(clients[0]->Receive<L2C_NoticePveBattleInfoCommand>());
    Restart(1);
    clients[0]->Send<C2L_PveBattleReadiedCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticePveGameStartCommand>()) << "nobody waits for him to load it";
    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "fight 153002"; });
    clients[0]->Send<C2L_AutoChooseCommand>();
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>()) << "nor to choose";

    Restart(0);
    clients[1]->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
    clients[1]->Send<C2L_ApplyLeaderCommand>();
    EXPECT_EQ(clients[1]->Receive<L2C_PveNoticeUpdateMembersCommand>()->LeaderId, ids[1])
        << "nor to hand over the lead";
}

TEST_F(TeamTest, AlwaysOneLeads) {
    SetOut();
    const auto leader = [&](int client) {
        return clients[client]->Receive<L2C_PveNoticeUpdateMembersCommand>()->LeaderId;
    };
    clients[1]->Send<C2L_ApplyLeaderCommand>();
    EXPECT_EQ(clients[0]->Receive<L2C_NotifyLeaderCommand>()->ApplyName, "阿云");
    clients[0]->Send<C2L_ReplyLeaderCommand>();
    EXPECT_EQ(leader(0), ids[1]);
    clients[1]->Send<C2L_ExitInstanceCommand>();
    EXPECT_EQ(clients[0]->Receive<L2C_PveNoticeUpdateMembersCommand>()->Data.front()->Uuid, ids[1]);
    EXPECT_EQ(leader(0), ids[0]);
}

TEST_F(TeamTest, TheLeadPassesToSomebodyWhoIsThere) {
    const auto room = Gather();
    auto& third = *clients.emplace_back(Join(Login("阿霁")));
    ids.push_back(Create(third, "阿霁"));
    Enter(third, ids.back());
    third.Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 20"; });
    third.Request<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeInfoCommand>([=](auto& request) { request.TeamId = room; });
    for (const size_t member : {size_t{1}, size_t{2}}) {
        clients[member]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
        while (!Update(0)->IsReady) continue;
    }
    clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
    for (const auto& client : clients) ASSERT_TRUE(client->Receive<L2C_NoticePveBattleInfoCommand>());
    Restart(1);
    clients[0]->Send<C2L_ExitInstanceCommand>();
    ASSERT_TRUE(third.Receive<L2C_PveNoticeUpdateMembersCommand>());
    EXPECT_EQ(third.Receive<L2C_PveNoticeUpdateMembersCommand>()->LeaderId, ids[2]);
}

TEST_F(TeamTest, WhoHasLeftIsGivenNoLead) {
    SetOut();
    clients[1]->Send<C2L_ApplyLeaderCommand>();
    ASSERT_TRUE(clients[0]->Receive<L2C_NotifyLeaderCommand>());
    clients[1]->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    clients[0]->Send<C2L_ReplyLeaderCommand>();
    const auto run = clients[0]->Request<C2L_ReenterLastPveBattleCommand, L2C_ReenterLastPveBattleCommand>();
    ASSERT_EQ(run->Teammates.size(), 1u);
    EXPECT_TRUE(run->Teammates.front()->LeaderFlag);
}

// When a player leaves, the items for which he has not rolled yet go to the other players.
TEST_F(TeamTest, WhoGoesHomeStillWinsWhatHeHasRolledFor) {
    EnterAbyss();
    BeatBoss();
    const auto choose = [&](int client, int item, bool isGiveUp) {
        Choose(client, item, isGiveUp);
        return clients[0]->Receive<L2C_AbyssRollEquipUpdateCMD>()->Info;
    };
    const auto things = clients[1]->Receive<L2C_AbyssRollEquipCMD>()->EquipData;
    ASSERT_EQ(things.size(), 2u);
    EXPECT_GT(choose(1, 0, false)->RollNum, 0);
    clients[1]->Send<C2L_ExitInstanceCommand>();
    const auto passed = clients[0]->Receive<L2C_AbyssRollEquipUpdateCMD>();
    EXPECT_EQ(passed->Idx, 1);
    EXPECT_EQ(passed->Info->PlayerId, ids[1]);
    EXPECT_EQ(passed->Info->RollNum, 0);
    choose(0, 0, true);
    choose(0, 1, false);
    ASSERT_TRUE(clients[0]->Receive<L2C_AbyssRollStopCMD>());
    const auto letter = clients[1]->Receive<L2C_MailUpdate>();
    ASSERT_TRUE(letter && letter->Mail->Info.size() == 1);
    EXPECT_EQ(letter->Mail->Info.front()->Item->ItemId, things.front()->Oitem->Item->ItemId);
}

TEST_F(TeamTest, ARollWaitsNeitherForTheNextOneNorForWhoHasLeft) {
    EnterAbyss();
    BeatBoss();
    Choose(0, 0, false);
    BeatBoss();
    const auto first = clients[0]->Receive<L2C_AbyssRollStopCMD>();
    EXPECT_TRUE(std::ranges::any_of(first->EquipData.front()->Info, &Msg::RollInfo::RollNum)) << "it counts";
    EXPECT_TRUE(std::ranges::all_of(first->EquipData.back()->Info, &Msg::RollInfo::RollNum)) << "nobody has answered";
    Command(1, "finish");
    clients[1]->Request<C2L_SettleInfoCommand, L2C_NoticeSettleInfoCommand>();
    clients[1]->Send<C2L_LeaveTeamCommand>();  // the player leaves, and sorts his loot
    const auto passed = clients[0]->Receive<L2C_AbyssRollEquipUpdateCMD>();
    EXPECT_EQ(passed->Info->PlayerId, ids[1]);
}

// When the only player leaves, the server ends the roll and sends his items, even if a neighbour has not decided yet.
TEST_F(TeamTest, ARollEndsWithItsLastPlayer) {
    clients.pop_back();
    Command(0, "level 60");
    Command(0, "object 4");
    clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
        [](auto& request) { request.CheckPoint = kAbyss; });
    clients[0]->Send<C2L_TeamJudgeAskCommand>([](auto& request) { request.PlayerIdList = {9001}; });
    while (!Update(0)->IsReady) {
    }
    clients[0]->Send<C2L_TeamJudgeStartGameCommand>();
    ASSERT_EQ(clients[0]->Receive<L2C_NoticePveBattleInfoCommand>()->Teammates.size(), 2u);
    clients[0]->Request<C2L_PveBattleReadiedCommand, L2C_NoticePveGameStartCommand>();
    BeatBoss();
    Command(0, "seed 676");  // makes the player roll 100 twice
    for (const int item : {0, 1}) Choose(0, item, false);
    clients[0]->Send<C2L_ExitInstanceCommand>();
    const auto roll = clients[0]->Receive<L2C_AbyssRollEquipCMD>();
    for (const auto& thing : roll->EquipData) {
        const auto letter = clients[0]->Receive<L2C_MailUpdate>();
        EXPECT_EQ(letter->Mail->Info.front()->Item->ItemId, thing->Oitem->Item->ItemId);
    }
}

TEST_F(TeamTest, WhoMayNotLeadHearsSoAndWaits) {
    constexpr int kNotNow = 10163;
    SetOut();
    const auto ask = [&] { return clients[1]->Request<C2L_ApplyLeaderCommand, L2C_ApplyLeaderCommand>()->Result; };
    EXPECT_EQ(ask(), 0);
    ASSERT_TRUE(clients[0]->Receive<L2C_NotifyLeaderCommand>());
    clients[0]->Send<C2L_ReplyLeaderCommand>([](auto& request) { request.Reply = 1; });
    EXPECT_EQ(clients[1]->Receive<L2C_ApplyLeaderCommand>()->Result, kNotNow);
    EXPECT_EQ(ask(), kNotNow);
}

// A player who is led decides only for himself, even a former leader who has one of his own units with him.
TEST_F(TeamTest, WhoFollowsDecidesForHimselfAlone) {
    const auto followers = clients[0]->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>();
    SetOut(followers->RetinueList.front()->RId);
    clients[0]->Send<C2L_SetModeCommand>([](auto& request) { request.SetMode = Msg::SetModeType::FullManual; });
    clients[1]->Send<C2L_ApplyLeaderCommand>();
    ASSERT_TRUE(clients[0]->Receive<L2C_NotifyLeaderCommand>());
    clients[0]->Send<C2L_ReplyLeaderCommand>();
    ASSERT_TRUE(clients[1]->Receive<L2C_PveNoticeUpdateMembersCommand>());

    clients[0]->Send<C2L_GMTool>([](auto& request) { request.GmParam = "fight 153002"; });
    const auto fight = clients[0]->Receive<L2C_NoticeStartFightCommand>()->FightInfo;
    clients[1]->Send<C2L_AutoChooseCommand>();
    clients[0]->Send<C2L_ChoseOperationCommand>([&](auto& request) {
        request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
        request.OperInfo->DstId = ids[0];
        request.OperInfo->SkillOper = std::make_shared<Msg::SkillOper>();
        request.OperInfo->SkillOper->SkillID =
            static_cast<uint32_t>(fight->Attacker->BattleUnitDatas.front()->Skill.front()->SkillId);
        request.OperInfo->SkillOper->Targets = {fight->Defender->BattleUnitDatas.front()->Uuid};
    });
    EXPECT_TRUE(clients[0]->Receive<L2C_NoticeRoundReportCommand>());
}

TEST_F(TeamTest, EachHelpsInTheCampWithWhatHeHas) {
    SetOut();
    clients[0]->Send<C2L_PveCampStartCommand>();
    const auto help = [&](int client) {
        const auto skills = clients[client]->Receive<L2C_NotifyPveCampStartCommand>()->Skill;
        return clients[client]->Request<C2L_PveCampUseSkillCommand, L2C_PveCampUseSkillCommand>([&](auto& request) {
            request.SkillId = skills.at(0)->SkillId;
            request.PlayerId = ids[0];
        });
    };
    const auto first = help(0), second = help(1);
    EXPECT_GT(first->ActionPoint, 0);
    EXPECT_EQ(second->ActionPoint, first->ActionPoint);
}

// Neighbours, whom the server plays, can't lead: so the player leads them.
TEST_F(TeamTest, NobodyIsLedByNeighbours) {
    const auto rooms = clients[1]->Request<C2L_TeamJudgeListCommand, L2C_TeamJudgeListCommand>(
        [](auto& request) { request.CheckPoint = kDungeon; });
    ASSERT_FALSE(rooms->Infos.empty());
    clients[1]->Request<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeInfoCommand>(
        [&](auto& request) { request.TeamId = rooms->Infos.front()->TeamId; });
    clients[1]->Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
    const auto run = clients[1]->Receive<L2C_NoticePveBattleInfoCommand>();
    EXPECT_EQ(run->Teammates.size(), 2u);
    for (const auto& member : run->Teammates) EXPECT_EQ(member->LeaderFlag, member->Uuid == ids[1]);
}

TEST_F(TeamTest, ANeighboursTreasureMapIsFollowedOnceADay) {
    constexpr int kShipwreck = 11002;
    auto& client = *clients[0];
    client.Send<C2L_GMTool>([](auto& request) { request.GmParam = "level 40"; });
    const auto rooms = [&] {
        return client
            .Request<C2L_TeamJudgeListCommand, L2C_TeamJudgeListCommand>(
                [](auto& request) { request.CheckPoint = kShipwreck; })
            ->Infos;
    };
    ASSERT_EQ(rooms().size(), 1u);
    const auto room = client.Request<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeInfoCommand>(
        [id = rooms().front()->TeamId](auto& request) { request.TeamId = id; });
    client.Send<C2L_TeamJudgeMatchReadyCommand>([](auto& request) { request.IsReady = true; });
    const auto run = client.Receive<L2C_NoticePveBattleInfoCommand>();
    ASSERT_TRUE(run && run->MapInfo->TreasureData);
    EXPECT_EQ(run->MapInfo->TreasureData->Lv, room->TeamTreasureData->TreasureLv);
    EXPECT_TRUE(rooms().empty());
}

TEST_F(TeamTest, NeighboursComeWhenAsked) {
    const auto room = clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
        [](auto& request) { request.CheckPoint = kDungeon; });
    clients[0]->Send<C2L_TeamJudgeAskCommand>([](auto& request) { request.PlayerIdList = {9001}; });
    EXPECT_EQ(Update(0)->Member->MemberId, 9001);
    EXPECT_TRUE(Update(0)->IsReady);
    EXPECT_TRUE((clients[1]->Request<C2L_TeamJudgeMatchCommand, L2C_TeamJudgeMatchInfoCommand>(
        [](auto& request) { request.CheckPoint = kDungeon; })));
    clients[1]->Send<C2L_TeamJudgeMatchCancleCommand>();
    EXPECT_TRUE(clients[1]->Receive<L2C_TeamJudgeMatchCancleCommand>());
    EXPECT_TRUE((clients[1]->Request<C2L_TeamJudgeInfoCommand, L2C_TeamJudgeInfoCommand>()->IsNotExist));
}

TEST_F(TeamTest, WhoSearchForTheSameMeet) {
    const auto search = [&](int client) {
        return clients[client]->Request<C2L_TeamJudgeMatchCommand, L2C_TeamJudgeMatchInfoCommand>(
            [](auto& request) { request.CheckPoint = kDungeon; });
    };
    EXPECT_EQ(search(0)->Infos.size(), 1u);
    EXPECT_EQ(search(1)->Infos.size(), 2u);
    EXPECT_EQ(clients[0]->Receive<L2C_TeamJudgeMatchUpdateCommand>()->Info->Idx, 1);
    clients[0]->Request<C2L_TeamJudgeMatchCancleCommand, L2C_TeamJudgeMatchCancleCommand>();
    EXPECT_TRUE((clients[0]->Request<C2L_TeamJudgeInfoCommand, L2C_TeamJudgeInfoCommand>()->IsNotExist));
    const auto room = clients[1]->Receive<L2C_TeamJudgeInfoCommand>();  // the second player has gone on with neighbours
    EXPECT_EQ(room->LeaderId, ids[1]);
}

TEST_F(TeamTest, ASearchShowsWhoComesByHimself) {
    const auto room = clients[0]->Request<C2L_TeamJudgeCreateCommand, L2C_TeamJudgeInfoCommand>(
        [](auto& request) { request.CheckPoint = kDungeon; });
    clients[0]->Request<C2L_TeamJudgeMatchCommand, L2C_TeamJudgeMatchInfoCommand>();
    clients[1]->Request<C2L_TeamJudgeApplyCommand, L2C_TeamJudgeInfoCommand>(
        [&](auto& request) { request.TeamId = room->TeamId; });
    EXPECT_EQ(clients[0]->Receive<L2C_TeamJudgeMatchUpdateCommand>()->Info->Idx, 1);
    clients[1]->Send<C2L_TeamJudgeExitCommand>();
    auto update = clients[0]->Receive<L2C_TeamJudgeMatchUpdateCommand>();
    while (!update->IsDel) update = clients[0]->Receive<L2C_TeamJudgeMatchUpdateCommand>();
    EXPECT_EQ(update->Index, 1);
}

// The second player comes hungry from a dungeon, and eats after he has joined the first player's room.
TEST_F(TeamTest, ARoomSeesWhoHasEaten) {
    constexpr int kFirst = 1001, kFull = 100;
    clients[1]->Request<C2L_ReqCheckPointStartCommand, L2C_NoticePveBattleInfoCommand>(
        [](auto& request) { request.Checkpoint = kFirst; });
    clients[1]->Request<C2L_PveBattleReadiedCommand, L2C_NoticePveGameStartCommand>();
    for (int turn = 0; turn < 20; ++turn)
        clients[1]->Send<C2L_MoveCommand>([turn](auto& request) {
            request.Pos = std::make_shared<Msg::MapPosition>();
            request.Pos->XGrid = turn % 2 ? 0 : 5;
        });
    clients[1]->Request<C2L_ExitInstanceCommand, L2C_NoticeTransSceneCommand>();
    Gather();
    clients[1]->Send<C2L_ReqRestaurantEatCommand>();
    const auto update = Update(0);
    EXPECT_EQ(update->Type, TeamJudgeUpdateType::UpdSatiation);
    EXPECT_EQ(update->Pidx, 1);
    EXPECT_EQ(update->Satiation, kFull);
}

TEST_F(TeamTest, ARoomSeesWhoHasAnotherName) {
    Gather();
    clients[1]->Request<C2L_ChangeName, L2C_ChangeName>([](auto& request) { request.Name = "阿霁"; });
    const auto update = Update(0);
    EXPECT_EQ(update->Type, TeamJudgeUpdateType::UpdMember);
    EXPECT_EQ(update->Member->MemberId, ids[1]);
    EXPECT_EQ(update->Member->MemberName, "阿霁");
}

// The old leader's followers leave the room: with them in it, the team would never set out.
TEST_F(TeamTest, FollowersLeaveTheRoomWhenAnotherLeads) {
    Gather();
    const auto followers = clients[0]->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>();
    const int64_t follower = followers->RetinueList.front()->RId;
    clients[0]->Send<C2L_TeamJudgeAddRetinueCommand>([=](auto& request) { request.RetinueId = follower; });
    EXPECT_EQ(Update(1)->Member->MemberId, follower);
    clients[0]->Send<C2L_TeamJudgeChangeLeaderCommand>([](auto& request) { request.Index = 1; });
    EXPECT_THAT(Update(1)->Index, testing::ElementsAre(2));
}
