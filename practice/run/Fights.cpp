// Module 6: the fights of a run.
#include "practice/run/Answers.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Say.h"
#include "practice/Tasks.h"
#include "practice/run/Abyss.h"
#include "practice/run/Map.h"
#include "practice/run/Party.h"
#include "practice/run/Wonders.h"
#include "protocol/FightCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Towers.h"
#include "tables/catalogue/Units.h"

namespace practice {

namespace {

// For journeys that lead far: enemies fall at the first blow, act last and hardly hurt.
bool areEnemiesWeak = false;
const Order sWeak("weak", [](Player&, int isOver) { areEnemiesWeak = !isOver; });

// Returns the enemies of a map object: one to three common ones, or a single strong one, such as the boss.
Fight::Side Enemies(const BattleBase& battle, const Msg::MapObjectData& object) {
    constexpr int64_t kFirstMonster = 1'000'000;
    constexpr int kCommon = 21;  // UnitBase::Type
    auto kinds = battle.monsterList.Monster;
    const auto isCommon = [](const auto& kind) {
        const auto* unit = UnitBaseManager::instance().Find(kind.MonsterId);
        return unit && unit->Type == kCommon;
    };
    if (const auto* boss = AbyssBossBaseManager::instance().Find(object.SceneObjectID))
        std::erase_if(kinds, [boss](const auto& kind) { return kind.MonsterId != boss->bossid; });
    if (kinds.empty()) kinds.emplace_back();
    const bool isGroup = !object.IsBoss && std::ranges::any_of(kinds, isCommon);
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

// Strengthens enemies as some treasure maps promise: harder blows, or more speed.
void Excite(const Fight::Side& enemies, Affix affix) {
    const auto raise = [](uint32_t& attribute) { attribute += attribute / 5; };
    for (const auto& enemy : enemies) {
        Msg::UnitAttr& attributes = *enemy->UnitAttr;
        if (affix == Affix::Silence) raise(attributes.Agility);
        if (affix != Affix::Danger) continue;
        raise(attributes.MinAttack);
        raise(attributes.MaxAttack);
    }
}

}  // namespace

void StartFight(Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters) {
    run.foughtObject = object.MapObjectID;
    run.ballot = nullptr;
    run.Begin(run.server, run.team, monsters);
}
void StartFight(Run& run, const Msg::MapObjectData& object) {
    const auto enemies = Enemies(run.battle, object);
    Excite(enemies, AffixOf(run.treasure));
    for (const auto& enemy : enemies) {
        if (!areEnemiesWeak) break;
        Msg::UnitAttr& attributes = *enemy->UnitAttr;
        attributes.Hp = attributes.MinAttack = attributes.MaxAttack = 1;
        attributes.Agility = attributes.Dodge = 0;
    }
    StartFight(run, object, enemies);
}

namespace {

// Gives a player his own loot of the defeated enemies. Bosses always leave a piece of equipment behind, mostly a good
// one.
void FindLoot(Player& player, Run& run, const Msg::MapObjectData& enemies) {
    constexpr int kElite = 11;  // row of SceneObjectBase
    const int pieces = enemies.IsBoss ? 1 : enemies.SceneObjectID == kElite ? 3 : 6;
    player.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->Items = FindSome(player, run, pieces, enemies.IsBoss ? 3 : 1);
    });
}

// Heals, after a victory, the units that have the power "afterglow".
void Refresh(Run& run) {
    constexpr int kAfterglow = 4006, kAll = 10'000;  // row of BuffBase; rates are in hundredths of a percent
    StateReports reports;
    for (const auto& unit : run.team) {
        if (std::ranges::none_of(unit->Buffer, [](const auto& state) { return state->BufferId == kAfterglow; }))
            continue;
        const int amount = static_cast<int>(unit->UnitAttr->MaxHp) * Strength(kAfterglow) / kAll;
        reports.push_back(ApplyEffect(*unit, StateKind::Heal, Msg::EAttributeType::Hp, amount));
        std::ranges::copy(Recover(*unit), std::back_inserter(reports));
    }
    if (!reports.empty()) run.Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) { notice.Buffs = reports; });
}

using Change = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
void TellMembers(Run& run, Change change, const Fight::Side& members) {
    run.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = change;
        notice.Data = members;
    });
}

// Updates the units of the player's run when he or one of his followers has another level or dress.
void RenewTeam(Player& player) {
    const auto run = RunOf(player);
    if (run && !run->fight && RenewUnits(player.server, run->team)) TellMembers(*run, Change::MemberFixed, run->team);
}
const When sRises(Moment::Rises, &RenewTeam), sLooks(Moment::Looks, &RenewTeam);

}  // namespace

void Run::Finish(Player& player, const Fight& fight) {
    const bool isWon = fight.GetState() == Fight::State::Won;
    // Players' characters get up again after a victory, and lose the states of the fight.
    Fight::Side risen, dead;
    for (const auto& unit : team) {
        if (!isWon || unit->UnitAttr->Hp > 0 || unit->OwnerId != unit->Uuid) continue;
        unit->UnitAttr->Hp = std::max(unit->UnitAttr->MaxHp / 10, 1u);
        CountRound(*unit, true, {});
        risen.push_back(unit);
    }
    if (!risen.empty()) TellMembers(*this, Change::MemberFixed, risen);
    std::ranges::copy_if(team, std::back_inserter(dead), [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    std::erase_if(team, [](const auto& unit) { return unit->UnitAttr->Hp == 0; });
    if (!dead.empty()) TellMembers(*this, Change::MemberDead, dead);
    EnsureLeader(*this);
    if (!isWon) {
        for (Player* each : Players()) SettleRun(*each, *this);
        return;
    }
    TellCleared(player, *this, *Object(foughtObject), std::make_shared<Msg::MapObjResult>());
    for (Player* each : Players()) FindLoot(*each, *this, *Object(foughtObject));
    if (Object(foughtObject)->IsBoss)
        for (Player* each : Players()) Progress(*each, Deed::BeatBoss);
    Refresh(*this);
    if (IsAbyss(battle)) SettleBoss(*this, *Object(foughtObject));
    const int boss = battle.mission.Target;
    const auto isBoss = [boss](const auto& unit) { return static_cast<int>(unit->UnitId) == boss; };
    if (battle.mission.Type != Kill || (boss && std::ranges::none_of(fight.Defenders(), isBoss))) return;
    Count(Kill);
    TellTask(*this);
}

namespace {

// ---- Orders for journeys

// "fight:3002" begins a fight with three monsters 3002, "fight:603002" with three of level 60. A word such as
// "fight:counter" makes the next round one of this kind (practice/fight/Kinds.h).
const Order sFight("fight", [](Player& player, const std::string& what) {
    constexpr int kPaperMan = 3002;
    const int enemy = std::atoi(what.c_str());
    const int kind = enemy % 10'000, level = std::max(enemy / 10'000, 1);
    const auto run = RunOf(player);
    if (run && !run->fight && run->room != Run::kNone) {
        Fight::Side monsters;
        for (int64_t id = 1; id <= 3; ++id) monsters.push_back(Monster(kind ? kind : kPaperMan, level, 1'000'000 + id));
        StartFight(*run, *run->Room(run->room)->Obstacles.front(), monsters);
    }
    const auto battle = BattleOf(player);
    if (!kind && battle && battle->fight && !battle->OrderRound(what)) Say("no such kind of round: {}", what);
});

}  // namespace

}  // namespace practice
