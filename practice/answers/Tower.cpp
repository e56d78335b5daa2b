// Module 39: the tower. Units keep their wounds until the next day, a healing boon or a restart; the monsters of a
// layer that was not won keep theirs, too.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Notices.h"
#include "practice/Orders.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "practice/fight/Battle.h"
#include "practice/fight/Wounds.h"
#include "practice/run/Party.h"
#include "practice/wilds/Wilds.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/Retinue.h"
#include "protocol/SceneCommands.h"
#include "tables/catalogue/Towers.h"

namespace practice {

namespace {

using Info = Msg::L2C_DailyTowerInfo;
using State = Msg::TowerGameSate;

constexpr size_t kPlaces = 4;
constexpr int kBossLayer = 2, kBoonLayer = 3;            // DailyTowerBase::type
// Health and Calm are not tested by name: they share the last branch of TakeBoon, where addHp and
// addPressure decide the effect.
enum Boon { Skill = 1, Health, Calm, Revival, Armour };  // TowerRadomBase::type

// The number of rows doubles as the highest layer, so the ids in the table must run from 1 without
// gaps.
int Height() { return DailyTowerBaseManager::instance().Size(); }
// Returns the layer to be climbed next; null at the top.
const DailyTowerBase* NextLayer(const Info& tower) {
    return DailyTowerBaseManager::instance().Find(tower.CurLayer + 1);
}

// ---- The monsters of the next layer, and the state of the player's team

void Populate(Info& tower) {
    constexpr int kFirst = 3001, kKinds = 18, kStrong[]{3101, 3102, 3201, 3203, 3205};
    // Cleared before the early return, so the list stays empty at the top and on a boon layer;
    // play and fight requests are then refused.
    tower.Mstate.clear();
    const auto* layer = NextLayer(tower);
    if (!layer || layer->type == kBoonLayer) return;
    // Layer 1 has monsters of level 10, layer 30 of level 39.
    const int level = 9 + layer->id;
    const auto add = [&](int kind) {
        auto& monster = Add(tower.Mstate);
        monster.Id = kind;
        monster.Hp = kWhole;
        monster.Lv = level;
    };
    for (int count = Random(2, 3); count > 0; --count) add(kFirst + Random(0, kKinds - 1));
    // The strong kind replaces the first monster instead of joining it. The loop above adds at
    // least two, so front() exists.
    if (layer->type == kBossLayer) tower.Mstate.front()->Id = kStrong[Random(0, std::size(kStrong) - 1)];
}

// Dropping the State records heals and revives the team, since StateOf makes fresh ones on demand.
// HisLayer and the opened chests are kept. CurLayer must be 0 before Populate looks up the layer
// above it.
void BeginAnew(Info& tower) {
    tower.CurLayer = 0;
    tower.State.clear();
    tower.SkillFlag = true;
    tower.ExtraId = 0;  // the number of armour boons that were taken
    Populate(tower);
}

const InitialState<Info> sTower([](Player& player, Info& tower) {
    for (const int64_t id : player.State<Msg::L2C_RetinueTeam>().RIds)
        tower.DisplayList.push_back(id == 1 ? player.id : id);
    tower.DisplayList.resize(kPlaces);
});

// Returns the player's tower. It begins anew each day, but not during a fight.
Info& TowerOf(Player& player) {
    auto& tower = player.State<Info>();
    // During a battle BeginNextDay is not even called, so the new day waits for the first call
    // after it. A reset in between would swap the monsters whose wounds KeepWounds writes back by
    // place.
    if (BattleOf(player) || !BeginNextDay(tower.ResetTime)) return tower;
    tower.UpdateTime = tower.ResetTime;
    tower.CanReset = true;
    tower.HadFast = tower.HadPlay = false;
    BeginAnew(tower);
    return tower;
}

// Finds the unit's record by Uuid, or adds one with whole health and the unit's present pressure.
// Merely asking can therefore change the tower.
State& StateOf(Info& tower, const Msg::BattleUnitData& unit) {
    if (const auto known = Find(tower.State, &State::Id, unit.Uuid)) return *known;
    auto& state = Add(tower.State);
    state.Id = unit.Uuid;
    state.Hp = kWhole;
    state.Pressure = static_cast<int>(unit.UnitAttr->Pressure);
    return state;
}

Fight::Side Climbers(Player& player, Info& tower) {
    constexpr int kBoon = 20;  // percent by which a boon raises attributes
    const auto raise = [](uint32_t& attribute, int boons) {
        // Multiplies before dividing, so that the integer division does not lose the boon. With
        // kWhole as 100 percent, 500 and one boon give 500 * 120 / 100 = 600.
        attribute = attribute * static_cast<uint32_t>(kWhole + kBoon * boons) / kWhole;
    };
    Fight::Side team = Team(player, tower.DisplayList);
    std::erase_if(team, [&](const auto& unit) { return StateOf(tower, *unit).Dead == 1; });
    for (const auto& unit : team) {
        auto& attributes = *unit->UnitAttr;
        const State& state = StateOf(tower, *unit);
        SetHealth(*unit, state.Hp);
        attributes.Pressure = static_cast<uint32_t>(state.Pressure);
        // The negated flag counts as 0 or 1, so attack is raised once at most, while armour boons
        // add up.
        for (uint32_t* attack : {&attributes.MinAttack, &attributes.MaxAttack}) raise(*attack, !tower.SkillFlag);
        raise(attributes.Defense, tower.ExtraId);
    }
    return team;
}

// Keeps the order of Mstate, which KeepWounds relies on to match defenders with monsters.
Fight::Side Waiting(const Info& tower) {
    Fight::Side side;
    for (const auto& monster : tower.Mstate) {
        // size() is read before the push here but after it in the next line: the first monster
        // gets 1'000'000 and place 0, the second 1'000'001 and place 1.
        side.push_back(Monster(monster->Id, monster->Lv, 1'000'000 + static_cast<int64_t>(side.size())));
        side.back()->AlignIdx = static_cast<int>(side.size()) - 1;
        SetHealth(*side.back(), monster->Hp);
    }
    return side;
}

// ---- Notices to the player

void TellLayer(Player& player, const Info& tower) {
    player.Send<L2C_DailyTowerUpdateStateCommand>([&](auto& push) {
        push.CurLayer = tower.CurLayer;
        push.HisLayer = tower.HisLayer;
    });
}

void TellPeople(Player& player, const Info& tower) {
    player.Send<L2C_DailyTowerUpdateCommand>([&](auto& push) {
        push.Type = Msg::DailyTowerType::UpdateStateAll;
        push.SkillFlag = tower.SkillFlag;
        push.State = tower.State;
    });
    player.Send<L2C_DailyTowerUpdateCommand>([&](auto& push) {
        push.Type = Msg::DailyTowerType::UpdateStateMonster;
        push.Mstate = tower.Mstate;
    });
}

// Here layer is the one just cleared. CurLayer must be set before Populate, which fills the layer
// above it, and the old boon offer is dropped so that the next boon layer draws anew.
void Climb(Player& player, Info& tower, int layer) {
    constexpr int kClimbed = 5, kWorthTelling = 10;
    const int cleared = layer - std::exchange(tower.CurLayer, layer);
    // Compares with the old record, so it must run before HisLayer is raised. Going from 9 to 10
    // announces (1 > 0), from 10 to 11 does not (1 > 1).
    if (layer / kWorthTelling > tower.HisLayer / kWorthTelling) Announce(player, kClimbed, std::to_string(layer));
    tower.HisLayer = std::max(tower.HisLayer, layer);
    Progress(player, Deed::ClearLayer, cleared);
    player.State<Msg::L2C_DailyTowerRandom>().BaseId.clear();
    Populate(tower);
}

// ---- Fights against the monsters of a layer

void KeepWounds(Info& tower, const Fight& fight) {
    for (const auto& unit : fight.Attackers()) {
        State& state = StateOf(tower, *unit);
        state.Hp = HealthOf(*unit);
        state.Pressure = static_cast<int>(unit->UnitAttr->Pressure);
        state.Dead = state.Hp == 0;
    }
    // Monsters are matched by place, so the dead may be erased only after this loop. With healths
    // 0, 40 and 0, the middle monster stays and stands at place 0 in the next fight.
    for (size_t place = 0; place < std::min(tower.Mstate.size(), fight.Defenders().size()); ++place)
        tower.Mstate[place]->Hp = HealthOf(*fight.Defenders()[place]);
    std::erase_if(tower.Mstate, [](const auto& monster) { return monster->Hp == 0; });
}

// Reads the state directly instead of through TowerOf, so that no new day can begin before the
// wounds and the climb are entered.
void Settle(Player& player, const Fight& fight) {
    auto& tower = player.State<Info>();
    const bool isWon = fight.GetState() == Fight::State::Won;
    // Looked up before the climb, after which NextLayer would give the layer above and its reward.
    const auto* layer = NextLayer(tower);
    // Must come before Climb, which brings in the next layer's monsters; afterwards the zero
    // healths of the beaten ones would wipe those out.
    KeepWounds(tower, fight);
    if (isWon) Climb(player, tower, tower.CurLayer + 1);
    TellLayer(player, tower);
    TellPeople(player, tower);
    const Received rewards = isWon && layer ? GiveReward(player, layer->rewardId) : Received();
    player.Send<L2C_DailyTowerSettleCommand>([&](Msg::L2C_DailyTowerSettle& settlement) {
        settlement.IsWin = isWon;
        settlement.CurLevel = tower.CurLayer;
        settlement.HostoryMaxLevel = tower.HisLayer;
        settlement.Oitem = rewards;
        settlement.Info = TeamResults(player.id, fight.Attackers());
    });
}

// Climbs at once as high as the player's best layer allows, and gives the rewards.
Received ClimbQuickly(Player& player, Info& tower) {
    const auto& best = Need(DailyTowerBaseManager::instance().Find(tower.HisLayer));
    if (tower.HadFast) Refuse();
    tower.HadFast = true;
    std::vector<Goods> rewards;
    // Starts at 1 rather than above CurLayer, so layers already climbed today pay their quick
    // reward too.
    for (int id = 1; id <= best.max; ++id)
        for (const Goods& one : RewardOf(player, Need(DailyTowerBaseManager::instance().Find(id)).quickReward)) {
            const auto same = std::ranges::find(rewards, one.id, &Goods::id);
            if (same == rewards.end())
                rewards.push_back(one);
            else
                same->count += one.count;
        }
    // A player who already stands as high or higher keeps the layer and its wounded monsters. A
    // climb brings new monsters but does not heal the team.
    if (best.max > tower.CurLayer) Climb(player, tower, best.max);
    TellLayer(player, tower);
    TellPeople(player, tower);
    return Give(player, rewards);
}

const On<C2L_DailyTowerInfoCommand> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_DailyTowerInfoCommand>(TowerOf(player));
});

const On<C2L_DailyTowerPlayCommand, L2C_DailyTowerPlayCommand> sPlay([](Player& player,
                                                                        const Msg::C2L_DailyTowerPlay& request,
                                                                        auto& reply) {
    auto& tower = TowerOf(player);
    reply.IsQuick = request.IsQuick;
    if (request.IsQuick) {
        reply.Oitem = ClimbQuickly(player, tower);
    } else {
        // A normal start only checks that a fight is possible and changes the scene; the fight
        // itself begins with the ready request.
        if (tower.Mstate.empty() || Climbers(player, tower).empty()) Refuse();
        tower.HadPlay = true;
        player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::ExquisiteTower; });
    }
    reply.HadFast = tower.HadFast;
    Progress(player, Deed::Climb);
});

const On<C2L_DailyTowerFightReadyCommand, L2C_DailyTowerFightReadyCommand> sReady([](Player& player, const auto&,
                                                                                     auto&) {
    if (BeginWildFight(player)) return;  // fights in the wilds send the same request
    auto& tower = TowerOf(player);
    const Fight::Side team = Climbers(player, tower);
    if (tower.Mstate.empty() || team.empty()) Refuse();
    LetFight(player, team, Waiting(tower), &Settle, Msg::SetModeType::FullManual);
});

const On<C2L_DailyTowerSetModeCommand, L2C_DailyTowerSetModeCommand> sMode([](Player& player,
                                                                              const Msg::C2L_DailyTowerSetMode& request,
                                                                              auto& reply) {
    if (const auto battle = BattleOf(player)) battle->Of(player).mode = request.SetMode;
    reply.SetMode = request.SetMode;
});

const On<ReqLeaveDailyTowerFightCommand, RspLeaveDailyTowerFightCommand> sLeave([](Player& player, const auto&, auto&) {
    if (LeaveWildFight(player)) return;
    // Fetched while the battle still runs, so the tower cannot begin a new day before the wounds
    // are kept.
    auto& tower = TowerOf(player);
    // Taken before LeaveFight, because its fight is still read afterwards.
    const auto battle = BattleOf(player);
    if (battle && LeaveFight(player)) KeepWounds(tower, *battle->fight);
    TellPeople(player, tower);
});

// ---- Boons, chests, the team, a new beginning

// Offers three boons. They stay the same until the player takes one.
const On<C2L_DailyTowerRandomCommand, L2C_DailyTowerRandomCommand> sBoons([](Player& player, const auto&, auto& reply) {
    constexpr size_t kOffered = 3;
    const auto* layer = NextLayer(TowerOf(player));
    if (!layer || layer->type != kBoonLayer) Refuse();
    auto& offered = player.State<Msg::L2C_DailyTowerRandom>().BaseId;
    // A full offer skips the loop. Doubles are drawn again, so the table needs at least three
    // different ids for the loop to end.
    while (offered.size() < kOffered) {
        const int boon =
            TowerRadomBaseManager::instance().Rows()[Random(0, TowerRadomBaseManager::instance().Size() - 1)].id;
        if (!std::ranges::count(offered, boon)) offered.push_back(boon);
    }
    reply.BaseId = offered;
});

void TakeBoon(Player& player, Info& tower, const TowerRadomBase& boon, int64_t revived) {
    constexpr int kHundredths = 100;
    // Called for its side effect: members who have not fought yet get a record, so that the loop
    // over State below reaches them too.
    for (const auto& unit : Team(player, tower.DisplayList)) StateOf(tower, *unit);
    if (boon.type == Boon::Skill) {
        if (!tower.SkillFlag) Refuse();
        tower.SkillFlag = false;
    } else if (boon.type == Boon::Armour) {
        ++tower.ExtraId;
    } else if (boon.type == Boon::Revival) {
        State& fallen = Need(Find(tower.State, &State::Id, revived));
        if (fallen.Dead != 1) Refuse();
        fallen.Dead = 0;
        // addHp counts in hundredths: 5000 gives 50.
        fallen.Hp = boon.addHp / kHundredths;
    } else {
        for (const auto& state : tower.State) {
            if (state->Dead == 1) continue;
            state->Hp = std::min(state->Hp + boon.addHp / kHundredths, kWhole);
            // Unlike addHp, addPressure is not divided; a negative value calms, down to 0.
            state->Pressure = std::clamp(state->Pressure + boon.addPressure, 0, kWhole);
        }
    }
}

const On<C2L_DailyTowerRandomUseCommand, L2C_DailyTowerRandomUseCommand> sTakeBoon(
    [](Player& player, const Msg::C2L_DailyTowerRandomUse& request, auto&) {
        auto& tower = TowerOf(player);
        const auto& offered = player.State<Msg::L2C_DailyTowerRandom>().BaseId;
        if (request.Idx < 0 || request.Idx >= std::ssize(offered)) Refuse();
        // Comes before Climb for two reasons: a refused boon must not raise the layer, and Climb
        // empties the list that offered refers to.
        TakeBoon(player, tower, Need(TowerRadomBaseManager::instance().Find(offered[request.Idx])), request.Id);
        Climb(player, tower, tower.CurLayer + 1);
        TellPeople(player, tower);
        TellLayer(player, tower);
    });

const On<C2L_DailyTowerBoxCommand, L2C_DailyTowerBoxCommand> sChest([](Player& player,
                                                                       const Msg::C2L_DailyTowerBox& request,
                                                                       auto& reply) {
    auto& tower = TowerOf(player);
    const auto& layer = Need(DailyTowerBaseManager::instance().Find(request.BoxSate));
    // The best layer counts, not the current one. Opened chests stay listed through new days and
    // restarts, so each pays once.
    if (layer.chest != 1 || layer.id > tower.HisLayer || std::ranges::count(tower.BoxSate, layer.id)) Refuse();
    tower.BoxSate.push_back(layer.id);
    reply.BoxSate = layer.id;
    reply.Oitem = GiveReward(player, layer.chestReward);
});

const On<C2L_DailyTowerDisplaySetCommand, L2C_DailyTowerDisplaySetCommand> sTeam(
    [](Player& player, const Msg::C2L_DailyTowerDisplaySet& request, auto& reply) {
        // Wounds are kept by unit id, so swapping a unit out and back in does not heal it.
        TowerOf(player).DisplayList = reply.DisplayList = LineUp(player, request.DisplayList);
    });

const On<C2L_DailyTowerResetCommand, L2C_DailyTowerResetCommand> sReset([](Player& player, const auto&, auto&) {
    auto& tower = TowerOf(player);
    // TowerOf grants one restart a day. HadFast is left alone, so restarting does not bring back a
    // used quick climb.
    if (!tower.CanReset) Refuse();
    tower.CanReset = false;
    player.State<Msg::L2C_DailyTowerRandom>().BaseId.clear();
    BeginAnew(tower);
});

// ---- For journeys: lets the player climb to this layer at once
const Order sClimbed("tower", [](Player& player, int layer) {
    auto& tower = TowerOf(player);
    // With 60 layers, 75 becomes 60 and -3 becomes 0. Going down is possible and leaves HisLayer
    // as it is.
    Climb(player, tower, std::clamp(layer, 0, Height()));
    TellLayer(player, tower);
    TellPeople(player, tower);
});

}  // namespace

}  // namespace practice
