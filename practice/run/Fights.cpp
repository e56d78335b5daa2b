// Module 6: the fights of a run.
#include "practice/run/Answers.h"

#include "practice/Clock.h"
#include "practice/Say.h"
#include "practice/run/Wonders.h"
#include "protocol/FightCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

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
    player.Send<L2C_NoticeStartFightCommand>([&](auto& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Attacker->BattleUnitDatas = run.team;
        notice.FightInfo->Defender = std::make_shared<Msg::FighterInfoDef>();
        notice.FightInfo->Defender->BattleUnitDatas = monsters;
    });
}
void StartFight(Player& player, Run& run, const Msg::MapObjectData& object) {
    StartFight(player, run, object, Enemies(run.battle, object.IsBoss));
}

namespace {

void EndFight(Player& player, Run& run) {
    using Result = Msg::EFightingRsultType;
    const auto fight = std::exchange(run.fight, nullptr);
    const bool isWon = fight->GetState() == Fight::State::Won;
    player.Send<L2C_NoticeEndFightCommand>(
        [&](auto& notice) { notice.ResultType = isWon ? Result::AttackerWin : Result::DefenderWin; });
    Fight::Side dead;
    std::ranges::copy_if(run.team, std::back_inserter(dead), [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    std::erase_if(run.team, [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    if (!dead.empty())
        player.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
            notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::MemberDead;
            notice.Data = dead;
        });
    if (!isWon) return Settle(player, run);
    TellCleared(player, run, *run.Object(run.fought), std::make_shared<Msg::MapObjResult>());
    player.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->ResultType = 1;  // items
        notice.Result->Items = FindSome(player, run);
    });
    const int boss = run.battle.mission.Target;
    const auto isBoss = [boss](const auto& unit) { return static_cast<int>(unit->UnitId) == boss; };
    if (run.battle.mission.Type != Run::Kill || (boss && std::ranges::none_of(fight->Defenders(), isBoss))) return;
    run.Count(Run::Kill);
    TellTask(player, run);
}

void PlayRound(Player& player, Run& run) {
    const auto report = run.fight->PlayRound();
    player.Send<L2C_NoticeRoundReportCommand>([&](auto& notice) { notice.RoundReport = report; });
    if (report->FightEndFlag) EndFight(player, run);
}

// Who commands every unit is asked for each of them.
size_t ChoicesNeeded(const Run& run) {
    if (run.mode != Msg::SetModeType::FullManual) return 1;
    return std::ranges::count_if(run.team, [](const auto& unit) { return unit->UnitAttr->Hp > 0; });
}

const OnRun<C2L_ChoseOperationCommand> sChoose([](Player& player, Run& run, const Msg::C2L_ChoseOperation& request) {
    const bool isPossible = run.fight && request.OperInfo && run.fight->Choose(*request.OperInfo);
    player.Send<L2C_ChoseOperationResultCommand>([&](auto& reply) {
        reply.Result = isPossible ? kOk : kRefused;
        reply.OperInfo = request.OperInfo;
    });
    if (!isPossible) return;
    player.Send<L2C_NoticeOperationCommand>([&](auto& notice) { notice.PlayerId = {request.OperInfo->DstId}; });
    if (run.fight->Choices() >= ChoicesNeeded(run)) PlayRound(player, run);
});
const OnRun<C2L_AutoChooseCommand> sAuto([](Player& player, Run& run, const auto&) {
    player.Send<L2C_AutoChooseResultCommand>([&](auto& reply) { reply.Result = run.fight ? kOk : kRefused; });
    if (run.fight) PlayRound(player, run);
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
    if (!kind && run.fight && !run.fight->Expect(what)) Say("no such kind of round: {}", what);
});

}  // namespace

}  // namespace practice
