// Modules 18, 20, 27 and 29: into a dungeon, and back into it after a break.
#include "practice/run/Answers.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Server.h"
#include "practice/run/Loot.h"
#include "practice/run/Wonders.h"
#include "protocol/ChapterCommands.h"
#include "protocol/GuideCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"

namespace practice {

std::shared_ptr<Run> RunOf(Player& player) {
    const auto found = player.server.runs.find(player.id);
    return found == player.server.runs.end() ? nullptr : found->second;
}

namespace {

constexpr int kTutorial = 901;

// ---- Setting out

bool Begin(Player& player, int id) {
    const auto* battle = BattleBaseManager::instance().Find(id);
    const int level = static_cast<int>(player.State<Msg::CharacterData>().Level);
    if (!battle || level < battle->levelLimit || RunOf(player)) return false;
    std::vector<Goods> price;
    for (const auto& cost : battle->cost.cost) price.push_back({cost.Id, cost.Num});
    if (!CanPay(player, price)) return false;
    Pay(player, price);
    Provide(player, *battle);
    const auto run = std::make_shared<Run>(player, *battle);
    player.server.runs[player.id] = run;
    player.Send<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
        notice.InstanceID = static_cast<uint32_t>(id);
        notice.MapInfo = run->map;
        notice.Teammates = run->team;
        notice.TaskInfo = run->task;
        notice.CampCount = run->camps;
    });
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Pve; });
    Happen(Moment::SetsOut, player);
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
const OnRun<C2L_PveBattleReadiedCommand> sReady([](Player& player, Run&, const auto&) {
    player.Send<L2C_NoticePveGameStartCommand>();
});

// ---- Back after a break

const On<C2L_IsInPveBattleCommand> sIsIn([](Player& player, const auto&) {
    const bool isIn = RunOf(player) != nullptr;
    player.Send<L2C_IsInPveBattleCommand>([&](auto& reply) { reply.Result = isIn ? kOk : kRefused; });
});
const On<C2L_IsInPvpBattleCommand> sIsInDuel([](Player& player, const auto&) {
    player.Send<L2C_IsInPvpBattleCommand>([](auto& reply) { reply.Result = kRefused; });
});
const OnRun<C2L_CancelPveBattleCommand> sCancel([](Player& player, Run&, const auto&) {
    player.server.runs.erase(player.id);
    player.Send<L2C_CancelBattleCommand>();
});
const OnRun<C2L_ReenterLastPveBattleCommand> sReenter([](Player& player, Run& run, const auto&) {
    run.isPaused = false;
    player.Send<L2C_ReenterLastPveBattleCommand>([&](auto& last) {
        last.InstanceID = static_cast<uint32_t>(run.battle.id);
        last.MapInfo = run.map;
        last.Teammates = run.team;
        last.TaskInfo = run.task;
        last.CampCount = run.camps;
        last.UnitCurrPos = std::make_shared<Msg::PveUnitDetailPos>();
        last.UnitCurrPos->IsInRoom = run.room != 0;
        last.UnitCurrPos->RoomID = run.room;
        last.UnitCurrPos->RoadID = run.road;
        last.UnitCurrPos->FromRoomID = run.from;
        last.UnitCurrPos->ToRoomID = run.to;
        last.UnitCurrPos->Pos = run.Place();
        last.State = run.fight              ? Msg::EPveBattleState::Fighting
                     : run.campEnds > Now() ? Msg::EPveBattleState::Camp
                                            : Msg::EPveBattleState::Normal;
        last.CampData = std::make_shared<Msg::PveCampData>();
        last.CampData->ActionPoint = run.actionPoints;
        last.CampData->Skill = CampSkills(player);
        last.CampData->Time = run.campEnds;
        if (run.fight) last.Defender = run.fight->Defenders();
    });
});

// ---- For journeys

const Order sSeed("seed", [](Player&, int number) { Seed(static_cast<unsigned>(number)); });
const Order sRun("run", [](Player& player, int battle) { Begin(player, battle); });
}  // namespace

}  // namespace practice
