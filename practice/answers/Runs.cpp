// Modules 5, 6, 18, 20, 27 and 29: through a dungeon, and the fights there.
#include "practice/Run.h"

#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Loot.h"
#include "practice/Orders.h"
#include "practice/Say.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "practice/Wonders.h"
#include "protocol/ChapterCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/GuideCommands.h"
#include "protocol/PVECampCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

using Clear = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
// The values are compared with the numbers in the table, so their order matters: Kill is 0, Search
// 1 and ClearUp 2.
enum Aim { Kill, Search, ClearUp };  // BattleBase::mission

constexpr int kTutorial = 901, kItems = 1, kNothing = 0, kFairyCharm = 150001;

// A request about the run under way. Without one it is not heard.
template <class Command>
struct OnRun {
    // Looks the run up anew for each request by the player's id. Without a run the answer isn't
    // called, so the client gets no reply from here.
    template <class F>
    explicit OnRun(F answer)
        : mOn([answer](Player& player, const typename Command::Message& request) {
              const auto run = player.server.runs.find(player.id);
              // The copied pointer keeps the run alive until the answer returns. Leave and the
              // cancelling request erase it from the map while the answer may still hold a
              // reference to it.
              if (run != player.server.runs.end()) answer(player, *std::shared_ptr<Run>(run->second), request);
          }) {}

private:
    On<Command> mOn;
};

// ---- Setting out

bool Begin(Player& player, int id) {
    // Sets a player on a run, or returns false and changes nothing. It refuses an unknown battle,
    // a level below the battle's limit, a second run beside one under way, and a price that can't
    // be paid.
    const auto* battle = BattleBaseManager::instance().Find(id);
    const int level = static_cast<int>(player.State<Msg::CharacterData>().Level);
    if (!battle || level < battle->levelLimit || player.server.runs.contains(player.id)) return false;
    std::vector<Goods> price;
    for (const auto& cost : battle->cost.cost) price.push_back({cost.Id, cost.Num});
    // Asked before Pay, so that too little of anything becomes an ordinary `false` that the
    // callers can put in their replies.
    if (!CanPay(player, price)) return false;
    Pay(player, price);
    Provide(player, *battle);
    const auto run = std::make_shared<Run>(player, *battle);
    // From here on the requests that need a run find it, so it is stored before clients hear of
    // the battle.
    player.server.runs[player.id] = run;
    player.Send<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
        notice.InstanceID = static_cast<uint32_t>(id);
        notice.MapInfo = run->map;
        notice.Teammates = run->team;
        notice.TaskInfo = run->task;
        notice.CampCount = run->camps;
    });
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::Pve; });
    return true;
}

const On<C2L_ReqCheckPointStartCommand> sStart([](Player& player, const Msg::C2L_CheckPointStart& request) {
    // Begin sends its notices itself, so the battle's data and the change of scene go out before
    // this reply.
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
// The battle starts for the client when it reports that it is ready, not when the run is made.
const OnRun<C2L_PveBattleReadiedCommand> sReady([](Player& player, Run&, const auto&) {
    player.Send<L2C_NoticePveGameStartCommand>();
});

// ---- On the way

void TellTask(Player& player, const Run& run) {
    // Sends the task as it stands, so any counting has to come before the call.
    player.Send<L2C_PveNoticeUpdateInstanceInfoCommand>([&](auto& notice) {
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Task;
        notice.TaskInfo = run.task;
    });
}

std::shared_ptr<Msg::MapPosition> Place(const Run& run) {
    auto place = std::make_shared<Msg::MapPosition>();
    place->XGrid = run.cell;
    return place;
}

// The id must be that of a room on the map, since the room is dereferenced at once. Callers see to
// it: one allows just the two ends of the current road, the other looks the room up first.
void EnterRoom(Player& player, Run& run, int id) {
    // Read before the run enters the room, as it has to tell how things stood until then. A search
    // counts a room the first time and not on later visits.
    const bool isNew = !run.Room(id)->IsReachable;
    run.EnterRoom(id);
    player.Send<L2C_NoticeEnterRoomCommand>([&](auto& notice) {
        notice.RoomID = id;
        notice.InitPos = Place(run);
    });
    if (!isNew || run.battle.mission.Type != Search) return;
    run.Count(Search);
    TellTask(player, run);
}

const OnRun<C2L_EnterRoadCommand> sRoad([](Player& player, Run& run, const Msg::C2L_EnterRoad& request) {
    // A fight holds the team where it is. EnterRoad isn't even tried then, so a refused request
    // during a fight leaves the run's position as it was.
    const bool isOpen = !run.fight && run.EnterRoad(request.RoadID);
    player.Send<L2C_EnterRoadCommand>([&](auto& reply) { reply.Result = isOpen ? kOk : kRefused; });
    if (!isOpen) return;
    player.Send<L2C_NoticeEnterRoadCommand>([&](auto& notice) {
        notice.RoadID = run.road;
        notice.FormRoomID = run.from;
        notice.ToRoomID = run.to;
        notice.InitPos = Place(run);
    });
});
const OnRun<C2L_EnterRoomCommand> sRoom([](Player& player, Run& run, const Msg::C2L_EnterRoom& request) {
    // A room is entered from a road that touches it. On a road from room 3 to room 4 the player
    // may go on to 4 or turn back to 3; any other room is refused, and so is entering while not on
    // a road.
    const bool isNear = !run.fight && run.road && (request.RoomID == run.from || request.RoomID == run.to);
    player.Send<L2C_EnterRoomCommand>([&](auto& reply) { reply.Result = isNear ? kOk : kRefused; });
    if (isNear) EnterRoom(player, run, request.RoomID);
});
const OnRun<C2L_OpenMapCommand> sOpenMap([](Player& player, Run& run, const auto&) {
    // The charm is checked first so that a lack of it gets its own result, kTooLittle, and leaves
    // the map closed.
    const bool isPaid = CanPay(player, {{kFairyCharm, 1}});
    if (isPaid) Pay(player, {{kFairyCharm, 1}});
    player.Send<L2C_OpenMapCommand>([&](auto& reply) { reply.Result = isPaid ? kOk : kTooLittle; });
    if (!isPaid) return;
    run.map->IsOpenMap = true;
    player.Send<L2C_NotifyOpenMapCommand>([](auto& notice) { notice.IsOpen = true; });
});
const OnRun<C2L_JumpRoomCommand> sJump([](Player& player, Run& run, const Msg::C2L_JumpRoom& request) {
    // With the map open, the road no longer matters: any room that the run knows can be entered,
    // except during a fight.
    const bool isOpen = !run.fight && run.map->IsOpenMap && run.Room(request.RoomId);
    player.Send<L2C_JumpRoomCommand>([&](auto& reply) { reply.Result = isOpen ? kOk : kRefused; });
    if (isOpen) EnterRoom(player, run, request.RoomId);
});
const OnRun<C2L_SetModeCommand> sMode([](Player& player, Run& run, const Msg::C2L_SetMode& request) {
    // Kept in the run because it decides how many choices a round waits for.
    run.mode = request.SetMode;
    player.Send<L2C_SetModetCommand>([&](auto& reply) {
        reply.SetMode = run.mode;
        reply.UpTime = Now();
    });
});
const OnRun<C2L_PveFormationCommand> sFormation([](Player& player, Run& run, const Msg::C2L_PveFormation& request) {
    // Sorts by each unit's position in the request. Units not named there share the position past
    // its end, and the stable sort keeps them in their old order behind the others: a team A, B, C
    // with the request C, A becomes C, A, B.
    std::ranges::stable_sort(run.team, {}, [&](const Fight::Unit& unit) {
        return std::ranges::find(request.PlayerId, unit->Uuid) - request.PlayerId.begin();
    });
    // The places are stored in the units too, so they have to follow the new order of the list.
    for (size_t place = 0; place < run.team.size(); ++place) run.team[place]->AlignIdx = static_cast<int>(place);
    player.Send<L2C_PveFormationCommand>([&](auto& reply) { reply.PlayerId = request.PlayerId; });
    player.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberFormation;
        notice.Data = run.team;
    });
});

// ---- Map objects

Clear ClearTypeOf(const Msg::MapObjectData& object) {
    // An object without a table row counts as clear type 0.
    const auto* row = SceneObjectBaseManager::instance().Find(static_cast<int>(object.SceneObjectID));
    return static_cast<Clear>(row ? row->ClearType : 0);
}

void TellCleared(Player& player, Run& run, Msg::MapObjectData& object, std::shared_ptr<Msg::MapObjResult> result) {
    // Once marked, the object is refused by later requests to trigger or clear it, so it can't
    // bring its result twice or count twice for a ClearUp mission.
    object.IsDestroy = true;
    player.Send<L2C_NoticeClearupMapObjCommand>([&](auto& notice) {
        notice.MapObjectID = object.MapObjectID;
        notice.ActivePlayer = player.id;
        notice.Result = std::move(result);
    });
    if (run.battle.mission.Type != ClearUp) return;
    run.Count(ClearUp);
    TellTask(player, run);
}

// Common enemies come in groups; the strongest waits alone at the boss's place.
Fight::Side Enemies(const BattleBase& battle, bool isBoss) {
    // Monsters are numbered upwards from here, which gives each one in the fight an id of its own
    // even when two are of the same kind.
    constexpr int64_t kFirstMonster = 1'000'000;
    constexpr int kCommon = 21;  // UnitBase::Type
    auto kinds = battle.monsterList.Monster;
    const auto isCommon = [](const auto& kind) {
        const auto* unit = UnitBaseManager::instance().Find(kind.MonsterId);
        return unit && unit->Type == kCommon;
    };
    // A battle without monsters gets one blank entry, since the choice below takes the last or a
    // random entry and needs at least one.
    if (kinds.empty()) kinds.emplace_back();
    // With kinds A and B common and C not, an ordinary fight draws one to three monsters from A
    // and B, repeats allowed. The boss's fight takes the last entry of the list, C. So does an
    // ordinary fight when no kind is common, which makes the order in the table matter.
    const bool isGroup = !isBoss && std::ranges::any_of(kinds, isCommon);
    if (isGroup)
        std::erase_if(kinds, std::not_fn(isCommon));
    else
        kinds = {kinds.back()};
    Fight::Side enemies;
    for (int index = 0, count = isGroup ? Random(1, 3) : 1; index < count; ++index) {
        const auto& kind = kinds[Random(0, static_cast<int>(kinds.size()) - 1)];
        // A level of 0 or less in the table is raised to 1.
        enemies.push_back(Monster(kind.MonsterId, std::max(kind.MonsterLv, 1), kFirstMonster + index));
        enemies.back()->AlignIdx = index;
    }
    return enemies;
}

void StartFight(Player& player, Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters) {
    // While `fight` is set, the player can't travel or touch objects. `fought` remembers which
    // object the fight is about, for EndFight to clear after a victory.
    run.fight = std::make_unique<Fight>(run.team, monsters);
    run.fought = object.MapObjectID;
    player.Send<L2C_NoticeStartFightCommand>([&](auto& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Attacker->BattleUnitDatas = run.team;
        notice.FightInfo->Defender = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Defender->BattleUnitDatas = monsters;
    });
}

const OnRun<C2L_TriggerMapObjCommand> sTrigger([](Player& player, Run& run, const Msg::C2L_TriggerMapObj& request) {
    const auto object = run.Object(request.MapObjectID);
    // The same test as for clearing: the object exists, hasn't been cleared, and no fight is on.
    // Triggering doesn't remove the object; that is left to the request to clear it.
    const bool isThere = object && !object->IsDestroy && !run.fight;
    player.Send<L2C_TriggerMapObjCommand>([&](auto& reply) { reply.Result = isThere ? kOk : kRefused; });
    if (!isThere) return;
    player.Send<L2C_NoticeTriggerMapObjCommand>([&](auto& notice) {
        notice.MapObjectID = object->MapObjectID;
        Ask(player, run, *object, notice);
    });
});
const OnRun<C2L_ClearupMapObjCommand> sClear([](Player& player, Run& run, const Msg::C2L_ClearupMapObj& request) {
    const auto object = run.Object(request.MapObjectID);
    const bool isThere = object && !object->IsDestroy && !run.fight;
    player.Send<L2C_ClearupMapObjCommand>([&](auto& reply) { reply.Result = isThere ? kOk : kRefused; });
    if (!isThere) return;
    // An object that has to be fought isn't cleared yet. This starts the fight, and EndFight tells
    // of the clearing if it is won.
    if (ClearTypeOf(*object) == Clear::Fight)
        return StartFight(player, run, *object, Enemies(run.battle, object->IsBoss));
    // Without a result from Decide the object stays where it is and can be tried again.
    if (auto result = Decide(player, run, *object, request)) TellCleared(player, run, *object, std::move(result));
});

const OnRun<C2L_MoveCommand> sMove([](Player& player, Run& run, const Msg::C2L_Move& request) {
    // Moves without a position or during a fight are dropped without a reply.
    if (!request.Pos || run.fight) return;
    const auto enemy = run.Move(request.Pos->XGrid);
    player.Send<L2C_NoticeMoveCommand>([&](auto& notice) {
        notice.Pos = Place(run);
        // The run uses 0 for not being in a room or on a road, while clients are sent -1. On road
        // 5 they get room -1 and road 5.
        notice.CurrentRoomId = run.room ? run.room : -1;
        notice.CurrentRoadId = run.road ? run.road : -1;
    });
    // The new position goes out before the fight that it leads to.
    if (enemy) StartFight(player, run, *enemy, Enemies(run.battle, enemy->IsBoss));
});

// ---- For journeys

const Order sSeed("seed", [](Player&, int number) { Seed(static_cast<unsigned>(number)); });
// Goes through the same checks and price as a client's request, but nobody is told of a refusal.
const Order sRun("run", [](Player& player, int battle) { Begin(player, battle); });
// The run plays by itself, or no longer.
const Order sHosting("hosting", [](Player& player, int isOff) {
    // Just a message to the client: run.mode stays as it is until the client sends a mode itself.
    // 0 means hosting, any other number ends it.
    player.Send<L2C_SetModetCommand>([isOff](auto& reply) {
        reply.SetMode = isOff ? Msg::SetModeType::SemiManual : Msg::SetModeType::Hosting;
        reply.UpTime = Now();
    });
});
// Three of a kind to fight with (fight:3002, and fight:603002 of level 60), or a kind of round
// (practice/fight/Kinds.h).
const Order sFight("fight", [](Player& player, const std::string& what) {
    constexpr int kPaperMan = 3002;
    const auto found = player.server.runs.find(player.id);
    if (found == player.server.runs.end()) return;
    Run& run = *found->second;
    const int enemy = std::atoi(what.c_str());
    // 603002 gives kind 3002 and level 60. 3002 alone gives level 0, raised to 1. A word gives 0
    // for both, so that kPaperMan is used at level 1 and the word goes on to Expect.
    const int kind = enemy % 10'000, level = std::max(enemy / 10'000, 1);
    if (!run.fight && run.room) {
        Fight::Side monsters;
        for (int64_t id = 1; id <= 3; ++id) monsters.push_back(Monster(kind ? kind : kPaperMan, level, 1'000'000 + id));
        // The room's first obstacle stands for the one fought over and is cleared after a victory,
        // so the room must have one.
        StartFight(player, run, *run.Room(run.room)->Obstacles.front(), monsters);
    }
    if (!kind && run.fight && !run.fight->Expect(what)) Say("no such kind of round: {}", what);
});

// The aim is met.
const Order sFinish("finish", [](Player& player, int) {
    const auto found = player.server.runs.find(player.id);
    if (found == player.server.runs.end()) return;
    // Doesn't settle the run; the rewards come when the settlement is asked for.
    found->second->task->IsFinish = true;
    TellTask(player, *found->second);
});

// ---- The settlement

// What the run has brought, once; a first success is remembered and counts for the tasks that wait for it.
void Settle(Player& player, Run& run) {
    // Can be called repeatedly: the notice goes out each time, with all that was earned, but the
    // reward is loaded at most once.
    constexpr int64_t kTimeToGoBack = 30'000;
    const bool isWon = run.task->IsFinish;
    // The exchange comes first in the condition so that a lost run is marked as settled too.
    // Meeting the aim afterwards then brings no reward.
    if (!std::exchange(run.isSettled, true) && isWon) {
        const Received reward = Load(player, RewardOf(player, run.battle.reward));
        run.earned.insert(run.earned.end(), reward.begin(), reward.end());
        auto& chapters = player.State<Msg::L2C_CheckPointInfo>();
        // Keeps each battle's id in the list once, however often it is won.
        if (std::ranges::find(chapters.Checkpoint, run.battle.id) == chapters.Checkpoint.end()) {
            chapters.Checkpoint.push_back(run.battle.id);
            player.SendMessage<L2C_RspCheckPointInfoCommand>(chapters);
        }
        // Outside the check for a first success, so winning a battle again in a new run also
        // counts for these tasks.
        Progress(player, [&](const TaskBase& task) { return task.target == run.battle.id; });
        Progress(player, Deed::Explore);
    }
    player.Send<L2C_NoticeSettleInfoCommand>([&](auto& notice) {
        using Status = Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus;
        notice.IsFinish = isWon;
        notice.InterfaceStatus = isWon ? Status::IsSuccess : Status::IsFailed;
        notice.ItemData = run.earned;
        if (isWon) notice.TimeStamp = Now() + kTimeToGoBack;
        notice.Info = Members(player, run.team, Learned(run.earned));
    });
}

// ---- Fights

void EndFight(Player& player, Run& run) {
    using Result = Msg::EFightingRsultType;
    // Taken out of the run first, which lets the player move again, while the local pointer still
    // holds the result and the defenders for the steps below.
    const auto fight = std::exchange(run.fight, nullptr);
    const bool isWon = fight->GetState() == Fight::State::Won;
    player.Send<L2C_NoticeEndFightCommand>(
        [&](auto& notice) { notice.ResultType = isWon ? Result::AttackerWin : Result::DefenderWin; });
    Fight::Side dead;
    // The dead are copied before they are erased, because the notice has to name them. They are
    // gone for the rest of the run: later fights start with the survivors.
    std::ranges::copy_if(run.team, std::back_inserter(dead), [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    std::erase_if(run.team, [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    if (!dead.empty())
        player.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberDead;
            notice.Data = dead;
        });
    // A lost fight ends the run at once. Settle goes by the task and not by this fight, so an aim
    // met earlier still counts as success.
    if (!isWon) return Settle(player, run);
    // The clearing carries an empty result, as the loot follows in a notice of its own. If the
    // mission is to clear up, this step counts for it.
    TellCleared(player, run, *run.Object(run.fought), std::make_shared<Msg::MapObjResult>());
    player.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->ResultType = kItems;
        notice.Result->Items = FindSome(player, run);
    });
    const int boss = run.battle.mission.Target;
    const auto isBoss = [boss](const auto& unit) { return static_cast<int>(unit->UnitId) == boss; };
    // Without a target, any victory counts for a Kill mission. With one, say 3002, the victory
    // counts if a unit 3002 was among the defenders.
    if (run.battle.mission.Type != Kill || (boss && std::ranges::none_of(fight->Defenders(), isBoss))) return;
    run.Count(Kill);
    TellTask(player, run);
}

void PlayRound(Player& player, Run& run) {
    // Needs a fight under way. The report goes out before the end of the fight, so that clients
    // can show the last round first.
    const auto report = run.fight->PlayRound();
    player.Send<L2C_NoticeRoundReportCommand>([&](auto& notice) { notice.RoundReport = report; });
    if (report->FightEndFlag) EndFight(player, run);
}

// Who commands every unit is asked for each of them.
size_t ChoicesNeeded(const Run& run) {
    // In the other modes one choice sets off the round. The fallen stay in the team until the
    // fight ends and are left out here: of four units with one fallen, three need a choice.
    if (run.mode != Msg::SetModeType::FullManual) return 1;
    return std::ranges::count_if(run.team, [](const auto& unit) { return unit->UnitAttr->Hp > 0; });
}

const OnRun<C2L_ChoseOperationCommand> sChoose([](Player& player, Run& run, const Msg::C2L_ChoseOperation& request) {
    // Checks from left to right, so Choose is reached only with a fight and an operation at hand.
    // The lines after the early return rely on that when they read OperInfo.
    const bool isPossible = run.fight && request.OperInfo && run.fight->Choose(*request.OperInfo);
    player.Send<L2C_ChoseOperationResultCommand>([&](auto& reply) {
        reply.Result = isPossible ? kOk : kRefused;
        reply.OperInfo = request.OperInfo;
    });
    if (!isPossible) return;
    player.Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = {request.OperInfo->DstId}; });
    // The round is played within the request that brings the last choice needed.
    if (run.fight->Choices() >= ChoicesNeeded(run)) PlayRound(player, run);
});
const OnRun<C2L_AutoChooseCommand> sAuto([](Player& player, Run& run, const auto&) {
    // Plays the round at once, however many choices have been made.
    player.Send<L2C_AutoChooseResultCommand>([&](auto& reply) { reply.Result = run.fight ? kOk : kRefused; });
    if (run.fight) PlayRound(player, run);
});

// ---- The end

const OnRun<C2L_SettleInfoCommand> sSettle([](Player& player, Run& run, const auto&) {
    // May be asked at any time in the run. Before the aim is met it settles the run as failed.
    player.Send<L2C_SettleInfoCommand>();
    Settle(player, run);
});

// To see the rest of the rooms.
const OnRun<C2L_Back2PveCommand> sBack([](Player& player, Run&, const auto&) { player.Send<L2C_Back2PveCommand>(); });

// Erasing the run makes room for Begin, which refuses a player who still has one. Unload comes
// before that, while the run can still be found.
void Leave(Player& player) {
    Unload(player);
    player.server.runs.erase(player.id);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
}
const OnRun<C2L_ExitInstanceCommand> sExit([](Player& player, Run&, const auto&) { Leave(player); });
// After the settlement the loot is still to be sorted.
const OnRun<C2L_LeaveTeamCommand> sLeaveTeam([](Player& player, Run& run, const auto&) {
    // A run not yet settled ends here. A settled one remains, and the request to exit ends it
    // later.
    player.Send<L2C_LeaveTeamCommand>();
    if (!run.isSettled) Leave(player);
});

// ---- Back after a break

const On<C2L_IsInPveBattleCommand> sIsIn([](Player& player, const auto&) {
    // Uses On and not OnRun, because a player without a run needs an answer as well.
    const bool isIn = player.server.runs.contains(player.id);
    player.Send<L2C_IsInPveBattleCommand>([&](auto& reply) { reply.Result = isIn ? kOk : kRefused; });
});
const On<C2L_IsInPvpBattleCommand> sIsInDuel([](Player& player, const auto&) {
    // Duels can't be resumed, so the answer is the same for everyone.
    player.Send<L2C_IsInPvpBattleCommand>([](auto& reply) { reply.Result = kRefused; });
});
const OnRun<C2L_CancelPveBattleCommand> sCancel([](Player& player, Run&, const auto&) {
    // Drops the run without the Unload and the change of scene that Leave has.
    player.server.runs.erase(player.id);
    player.Send<L2C_CancelBattleCommand>();
});
const OnRun<C2L_ReenterLastPveBattleCommand> sReenter([](Player& player, Run& run, const auto&) {
    // Sends what a client needs to rebuild the run: the data from its start in their present
    // state, plus the position, camp and fight.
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
        last.UnitCurrPos->Pos = Place(run);
        // A fight takes precedence over a camp, and a camp lasts until campEnds has passed.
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

}  // namespace

}  // namespace practice
