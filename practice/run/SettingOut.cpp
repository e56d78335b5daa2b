// Modules 18, 20, 27 and 29: setting out into a dungeon, and going back into it after a break.
#include "practice/run/Answers.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Server.h"
#include "practice/Teams.h"
#include "practice/run/Abyss.h"
#include "practice/run/Bosses.h"
#include "practice/run/Loot.h"
#include "practice/run/Map.h"
#include "practice/run/Needs.h"
#include "practice/run/Party.h"
#include "practice/run/Realm.h"
#include "practice/run/Rolls.h"
#include "practice/run/Votes.h"
#include "practice/run/Wonders.h"
#include "protocol/ChapterCommands.h"
#include "protocol/GuideCommands.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"

namespace practice {

std::shared_ptr<Run> RunOf(const Player& player) {
    const auto found = player.server.runs.find(player.id);
    return found == player.server.runs.end() ? nullptr : found->second;
}

namespace {

constexpr int kTutorial = 901;

// ---- Setting out

std::vector<Goods> PriceOf(const BattleBase& battle) {
    std::vector<Goods> price;
    for (const auto& cost : battle.cost.cost) price.push_back({cost.Id, cost.Num});
    return price;
}

bool MayBegin(Player& player, const BattleBase& battle) {
    return HighestLevel(player) >= battle.levelLimit && !RunOf(player) && CanPay(player, PriceOf(battle));
}

void Begin(const std::vector<Player*>& players, const BattleBase& battle, Fight::Side team,
           const std::shared_ptr<Msg::TreasureData>& treasure = nullptr) {
    Server& server = players.front()->server;
    AddBreakdowns(server, team);
    const auto run = std::make_shared<Run>(server, battle, std::move(team));
    run->treasure = treasure;
    ApplyAffix(*run->map, treasure);
    EnterRealm(*run);
    for (Player* player : players) {
        // Ends any other fight that the player plays or watches.
        LeaveFight(*player);
        server.outside.erase(player->id);
        Pay(*player, PriceOf(battle));
        PackSupplies(*player, battle);
        server.runs[player->id] = run;
    }
    run->Send<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
        notice.InstanceID = static_cast<uint32_t>(battle.id);
        notice.MapInfo = run->map;
        notice.Teammates = run->team;
        notice.TaskInfo = run->task;
        notice.CampCount = run->camps;
    });
    run->Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Pve; });
    for (Player* player : players) Happen(Moment::SetsOut, *player);
}

bool Begin(Player& player, int id) {
    const auto* battle = FloorOf(player, BattleBaseManager::instance().Find(id));
    if (!battle || TeamRoomOf(player) || !MayBegin(player, *battle)) return false;
    Begin({&player}, *battle, Team(player));
    return true;
}

const On<C2L_ReqCheckPointStartCommand> sStart([](Player& player, const Msg::C2L_CheckPointStart& request) {
    const bool isOff = Begin(player, request.Checkpoint);
    player.Send<L2C_RspCheckPointStartCommand>([&](auto& reply) {
        reply.Result = isOff ? kOk : kRefused;
        reply.Checkpoint = request.Checkpoint;
    });
});
const On<C2L_PveBattleCommand> sBattle([](Player& player, const Msg::C2L_PveBattle& request) {
    const bool isOff = Begin(player, static_cast<int>(request.InstanceID));
    player.Send<L2C_PveBattleCommand>([&](auto& reply) { reply.Result = isOff ? kOk : kRefused; });
});
const On<C2L_ReqGuidePveCommand> sTutorial([](Player& player, const auto&) {
    const bool isOff = Begin(player, kTutorial);
    player.Send<L2C_RspGuidePve>([&](auto& reply) { reply.Result = isOff ? kOk : kRefused; });
});
const OnRun<C2L_PveBattleReadiedCommand> sReady([](Player& player, Run& run, const auto&) {
    run.Of(player).isReady = true;
    BeginWhenReady(run);
});

// ---- Going back into a run after a break

const Empty<Msg::L2C_MapIsOk> sMap;
void GiveUp(Player& player, Run& run) {
    Succeed(player, run);
    PackBestLoot(player);  // sorts the player's loot, even if he has begun to sort it
    Unload(player);
    SaveNeeds(player, run);
    LeaveOthers(player, run);
}
// Gives the run up for a player for whom it is over: it was lost or left, or won a while ago. Returns whether it is.
bool GiveUpIfOver(Player& player, Run& run) {
    const Run::Share& share = run.Of(player);
    const bool isOver = share.isSettled && (share.hasLeft || share.closes <= Now());
    if (isOver) GiveUp(player, run);
    return isOver;
}
const On<C2L_IsInPveBattleCommand> sIsIn([](Player& player, const auto&) {
    const auto run = RunOf(player);
    const bool isUnderWay = run && !GiveUpIfOver(player, *run);
    player.Send<L2C_IsInPveBattleCommand>([&](auto& reply) { reply.Result = isUnderWay ? kOk : kRefused; });
});
const OnRun<C2L_CancelPveBattleCommand> sCancel([](Player& player, Run& run, const auto&) {
    GiveUp(player, run);
    player.Send<L2C_CancelBattleCommand>();
});
const OnRun<C2L_ReenterLastPveBattleCommand> sReenter([](Player& player, Run& run, const auto&) {
    // Answers without a run if the run has ended while the player was asked whether to go back.
    if (GiveUpIfOver(player, run)) return player.Send<L2C_ReenterLastPveBattleCommand>();
    run.Of(player).isPaused = false;
    run.Of(player).GoBackIn();
    AnswerAtRandom(player, run);
    player.Send<L2C_ReenterLastPveBattleCommand>([&](auto& last) {
        last.InstanceID = static_cast<uint32_t>(run.battle.id);
        last.MapInfo = run.map;
        last.Teammates = run.team;
        last.TaskInfo = run.task;
        last.CampCount = run.camps;
        last.UnitCurrPos = std::make_shared<Msg::PveUnitDetailPos>();
        last.UnitCurrPos->IsInRoom = run.room != Run::kNone;
        last.UnitCurrPos->RoomID = run.room;
        last.UnitCurrPos->RoadID = run.road;
        last.UnitCurrPos->FromRoomID = run.from;
        last.UnitCurrPos->ToRoomID = run.to;
        last.UnitCurrPos->Pos = run.Place();
        last.State = !run.isLoaded          ? Msg::EPveBattleState::PveLoading
                     : run.fight            ? Msg::EPveBattleState::Fighting
                     : run.campEnds > Now() ? Msg::EPveBattleState::Camp
                                            : Msg::EPveBattleState::Normal;
        last.CampData = std::make_shared<Msg::PveCampData>();
        last.CampData->ActionPoint = run.Of(player).actionPoints;
        last.CampData->Skill = CampSkills(player);
        last.CampData->Time = run.campEnds;
        if (run.fight) last.Defender = run.fight->Defenders();
    });
    TellRoll(player, run);
    Happen(Moment::Returns, player);
});

// ---- Orders for journeys

const Order sSeed("seed", [](Player&, int number) { Seed(static_cast<unsigned>(number)); });
const Order sRun("run", [](Player& player, int battle) { Begin(player, battle); });

}  // namespace

void SetOut(Player& player, const BattleBase& battle, Fight::Side team,
            const std::shared_ptr<Msg::TreasureData>& treasure) {
    if (TeamRoomOf(player)) Refuse(ErrorCode::IsInTeam);
    if (!MayBegin(player, battle)) Refuse(ErrorCode::Levellimit);
    Begin({&player}, battle, std::move(team), treasure);
}

ErrorCode Hindrance(Player& player, const BattleBase& battle) {
    using enum ErrorCode;
    if (HighestLevel(player) < battle.levelLimit || RunOf(player)) return Levellimit;
    for (const Goods& price : PriceOf(battle))
        if (!CanPay(player, {price})) return price.id == KnownItem::Stamina ? PlayerVpIsNotEnough : Insufficient;
    const bool isSpent =
        (IsAbyss(battle) && !HasEntry(player, battle.id)) || (IsCalledBoss(battle) && !HasBossFight(player));
    return isSpent ? GuildbossCountNotEnough : Ok;
}

// Returns the treasure map for which a room was opened; null: there is none.
static std::shared_ptr<Msg::TreasureData> MapOf(const TeamRoom& room) {
    if (!room.TeamTreasureData) return nullptr;
    auto map = std::make_shared<Msg::TreasureData>();
    map->Quality = room.TeamTreasureData->TreasureQuality;
    map->Lv = room.TeamTreasureData->TreasureLv;
    map->AddLv = room.TeamTreasureData->TreasureAddLv;
    map->Tag = room.TeamTreasureData->TreasureTag;
    return map;
}

void SetOut(Server& server, const TeamRoom& room) {
    const auto& battle = Need(BattleBaseManager::instance().Find(room.CheckPoint));
    if (room.EndTime && room.EndTime <= Now()) Refuse(ErrorCode::EliteBossIsOverTime);
    std::vector<Player*> players;
    for (const auto& member : room.TeamMember)
        if (Player* player = member->IsHuman ? server.Find(member->MemberId) : nullptr;
            player && !player->IsNeighbour())
            players.push_back(player);
    for (Player* player : players) {
        const auto hindrance = Hindrance(*player, battle);
        if (hindrance == ErrorCode::Ok) continue;
        // The refusal goes to the leader: it names his own hindrance, but of others only that somebody cannot come.
        const bool isLeader = player->id == room.LeaderId;
        Refuse(isLeader ? hindrance : ErrorCode::TeamPlayerIsNotValid);
    }
    if (players.empty()) return;
    const auto map = MapOf(room);
    Begin(players, map ? AdaptBattle(*map, battle) : battle, Team(server, room), map);
}

}  // namespace practice
