// Module 6: the fights of a run.
#include "practice/run/Answers.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Say.h"
#include "practice/run/Wonders.h"
#include "protocol/FightCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

// For journeys that lead far: enemies fall at the first blow.
bool areEnemiesWeak = false;
const Order sWeak("weak", [](Player&, int isOver) { areEnemiesWeak = !isOver; });

// Common enemies come in groups; the strongest waits alone at the boss's place.
Fight::Side Enemies(const BattleBase& battle, bool isBoss) {
    constexpr int64_t kFirstMonster = 1'000'000;
    constexpr int kCommon = 21;  // UnitBase::Type
    auto kinds = battle.monsterList.Monster;
    const auto isCommon = [](const auto& kind) {
        const auto* unit = UnitBaseManager::instance().Find(kind.MonsterId);
        return unit && unit->Type == kCommon;
    };
    if (kinds.empty()) kinds.emplace_back();
    const bool isGroup = !isBoss && std::ranges::any_of(kinds, isCommon);
    if (isGroup)
        std::erase_if(kinds, std::not_fn(isCommon));
    else
        kinds = {kinds.back()};
    Fight::Side enemies;
    for (int index = 0, count = isGroup ? Random(1, 3) : 1; index < count; ++index) {
        const auto& kind = kinds[Random(0, static_cast<int>(kinds.size()) - 1)];
        enemies.push_back(Monster(kind.MonsterId, std::max(kind.MonsterLv, 1), kFirstMonster + index));
        enemies.back()->AlignIdx = index;
    }
    return enemies;
}

}  // namespace

void StartFight(Player& player, Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters) {
    run.fight = std::make_unique<Fight>(run.team, monsters);
    run.fought = object.MapObjectID;
    run.Send<L2C_NoticeStartFightCommand>([&](auto& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Attacker->BattleUnitDatas = run.team;
        notice.FightInfo->Defender = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Defender->BattleUnitDatas = monsters;
    });
}
void StartFight(Player& player, Run& run, const Msg::MapObjectData& object) {
    const auto enemies = Enemies(run.battle, object.IsBoss);
    if (areEnemiesWeak)
        for (const auto& enemy : enemies) enemy->UnitAttr->Hp = 1;
    StartFight(player, run, object, enemies);
}

namespace {

// What the defeated enemies leave behind; everybody finds his own.
void FindLoot(Player& player, Run& run) {
    player.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->ResultType = 1;  // items
        notice.Result->Items = FindSome(player, run);
    });
}

using Change = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
void TellMembers(Run& run, Change change, const Fight::Side& members) {
    run.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = change;
        notice.Data = members;
    });
}

void TellEnd(Run& run) {
    using Result = Msg::EFightingRsultType;
    const bool isWon = run.fight->GetState() == Fight::State::Won;
    run.Send<L2C_NoticeEndFightCommand>(
        [&](auto& notice) { notice.ResultType = isWon ? Result::AttackerWin : Result::DefenderWin; });
}

void EndFight(Player& player, Run& run) {
    const auto fight = std::exchange(run.fight, nullptr);
    const bool isWon = fight->GetState() == Fight::State::Won;
    // Whoever plays gets up again after a victory.
    Fight::Side risen, dead;
    for (const auto& unit : run.team) {
        if (!isWon || unit->UnitAttr->Hp > 0 || unit->OwnerId != unit->Uuid) continue;
        unit->UnitAttr->Hp = std::max(unit->UnitAttr->MaxHp / 10, 1u);
        risen.push_back(unit);
    }
    if (!risen.empty()) TellMembers(run, Change::MemberFixed, risen);
    std::ranges::copy_if(run.team, std::back_inserter(dead), [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    std::erase_if(run.team, [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    if (!dead.empty()) TellMembers(run, Change::MemberDead, dead);
    KeepLed(run);
    if (!isWon) {
        for (Player* each : run.Players()) Settle(*each, run);
        return;
    }
    TellCleared(player, run, *run.Object(run.fought), std::make_shared<Msg::MapObjResult>());
    for (Player* each : run.Players()) FindLoot(*each, run);
    const int boss = run.battle.mission.Target;
    const auto isBoss = [boss](const auto& unit) { return static_cast<int>(unit->UnitId) == boss; };
    if (run.battle.mission.Type != Run::Kill || (boss && std::ranges::none_of(fight->Defenders(), isBoss))) return;
    run.Count(Run::Kill);
    TellTask(run);
}

// What a server may do besides its duty, once each when a journey asks for it: refuse a choice, send two rounds at
// once, tell of the end before the last round, or never.
std::set<std::string> oddities;
bool Does(const char* oddity) { return oddities.erase(oddity) > 0; }

// Whether he has chosen for those whom he commands: his character, or each of his units.
bool HasDecided(const Player& player, Run& run) {
    const auto& [mode, isReady, earned, isSettled, isPaused] = run.Of(player);
    const auto isWaiting = [&](const Fight::Unit& unit) {
        return unit->OwnerId == player.id && unit->UnitAttr->Hp > 0 && !run.fight->HasChosen(unit->Uuid);
    };
    if (isReady || isPaused || !player.IsPlayed()) return true;
    const auto own = std::ranges::find(run.team, player.id, &Msg::BattleUnitData::Uuid);
    return mode == Msg::SetModeType::FullManual ? std::ranges::none_of(run.team, isWaiting)
                                                : own == run.team.end() || !isWaiting(*own);
}

// As soon as nobody is waited for.
void PlayRound(Player& player, Run& run) {
    const auto players = run.Players();
    if (!std::ranges::all_of(players, [&](const Player* each) { return HasDecided(*each, run); })) return;
    for (const Player* each : players) run.Of(*each).isReady = false;
    for (bool isOnce = !Does("two"); run.fight; isOnce = true) {
        const bool isTooEarly = Does("end-first"), isUntold = Does("end-alone");
        if (isTooEarly || isUntold)
            for (const auto& enemy : run.fight->Defenders()) enemy->UnitAttr->Hp = 0;
        const auto report = run.fight->PlayRound();
        if (isTooEarly) TellEnd(run);
        run.Send<L2C_NoticeRoundReportCommand>([&](auto& notice) { notice.RoundReport = report; });
        if (report->FightEndFlag && !isTooEarly && !isUntold) TellEnd(run);
        if (report->FightEndFlag) EndFight(player, run);
        if (isOnce) return;
    }
}

// An item is gone with the choice.
bool Choose(Player& player, Fight& fight, const Msg::ChooseOperDef& choice) {
    if (choice.OperType != Msg::EOperType::Item || !choice.ItemOper) return fight.Choose(choice);
    Bag pack(player, Msg::BagTag::Pack);
    const auto slot = pack.At(choice.ItemOper->Slot);
    if (!slot || !fight.ChooseItem(choice.DstId, slot->Item->ItemId, choice.ItemOper->Target)) return false;
    pack.Remove(slot->Index, 1);
    return true;
}

const OnRun<C2L_ChoseOperationCommand> sChoose([](Player& player, Run& run, const Msg::C2L_ChoseOperation& request) {
    const bool isPossible =
        run.fight && request.OperInfo && !Does("refuse") && Choose(player, *run.fight, *request.OperInfo);
    player.Send<L2C_ChoseOperationResultCommand>([&](auto& reply) {
        reply.Result = isPossible ? kOk : kRefused;
        reply.OperInfo = request.OperInfo;
    });
    if (!isPossible) return;
    run.Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = {request.OperInfo->DstId}; });
    PlayRound(player, run);
});
const OnRun<C2L_AutoChooseCommand> sAuto([](Player& player, Run& run, const auto&) {
    player.Send<L2C_AutoChooseResultCommand>([&](auto& reply) { reply.Result = run.fight ? kOk : kRefused; });
    if (!run.fight) return;
    run.Of(player).isReady = true;
    PlayRound(player, run);
});
// The others need not wait for who has gone.
const When sLeaves(Moment::Leaves, [](Player& player) {
    const auto run = RunOf(player);
    if (run && run->fight && run->Players().size() > 1) PlayRound(player, *run);
});

// ---- For journeys

// Three of a kind to fight with (fight:3002, and fight:603002 of level 60), or a kind of round
// (practice/fight/Kinds.h).
const Order sFight("fight", [](Player& player, const std::string& what) {
    constexpr int kPaperMan = 3002;
    const auto under = RunOf(player);
    if (!under) return;
    Run& run = *under;
    const int enemy = std::atoi(what.c_str());
    const int kind = enemy % 10'000, level = std::max(enemy / 10'000, 1);
    if (!run.fight && run.room) {
        Fight::Side monsters;
        for (int64_t id = 1; id <= 3; ++id) monsters.push_back(Monster(kind ? kind : kPaperMan, level, 1'000'000 + id));
        StartFight(player, run, *run.Room(run.room)->Obstacles.front(), monsters);
    }
    constexpr const char* kOddities[]{"refuse", "two", "end-first", "end-alone"};
    if (kind || !run.fight) return;
    if (std::ranges::count(kOddities, what))
        oddities.insert(what);
    else if (what == "chosen")
        run.Send<L2C_NoticeOperationCommand>([&](auto& notice) {
            for (const auto& unit : run.team) notice.PlayerId.push_back(unit->Uuid);
        });
    else if (!run.fight->Expect(what))
        Say("no such kind of round: {}", what);
});

}  // namespace

}  // namespace practice
