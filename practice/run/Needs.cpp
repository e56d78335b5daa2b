/*
 * Carries satiation, pressure and breakdowns between the players' stored data and the units of a
 * run. AddBreakdowns copies stored breakdowns onto the units, CountWalked lowers satiation as the
 * party walks, and SaveNeeds writes the result back. Units are matched to followers by Uuid
 * against RId, and to characters by the player's id.
 */
#include "practice/run/Needs.h"

#include "practice/Character.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/Server.h"
#include "practice/fight/States.h"
#include "protocol/PVECommands.h"
#include "protocol/Retinue.h"
#include "tables/catalogue/Skills.h"

namespace practice {

void CountWalked(Run& run, int cells) {
    constexpr int kStretch = 36, kAppetite = 3, kHunger = 3010;  // cells; points of satiation; row of BuffBase
    run.walked += cells;
    if (run.walked < kStretch) return;
    // Cells beyond the stretch are not carried over: 30 walked and then 10 more cost one loss of 3
    // points, and the count starts again from 0, not from 4.
    run.walked = 0;
    run.Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) {
        for (const auto& unit : run.team) {
            const Msg::UnitAttr& now = *unit->UnitAttr;
            notice.Buffs.push_back(ApplyEffect(*unit, StateKind::Appetite, Msg::EAttributeType::Satiation, -kAppetite));
            // Hunger begins at three tenths of the maximum, in whole numbers: with a maximum of
            // 100, 30 points qualify (300 <= 300) and 31 do not. HasState prevents a second hungry
            // state.
            if (now.Satiation * 10 <= now.MaxSatiation * 3 && !HasState(*unit, StateKind::Hungry))
                notice.Buffs.push_back(AddState(*unit, kHunger));
        }
    });
}

namespace {

// Returns the state of a unit's breakdown; 0: it has none.
int BreakdownOf(const Msg::BattleUnitData& unit) {
    for (const auto& state : unit.Buffer) {
        const auto* row = BuffBaseManager::instance().Find(state->BufferId);
        if (row && static_cast<StateKind>(row->Type) == StateKind::Crash) return state->BufferId;
    }
    return 0;
}

}  // namespace

void AddBreakdowns(Server& server, const Fight::Side& team) {
    for (const auto& unit : team) {
        Player* owner = server.Find(unit->OwnerId);
        if (!owner) continue;
        const auto follower =
            Find(owner->State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, unit->Uuid);
        // An owner's unit that matches none of his followers is taken for his character.
        const auto& state = follower ? follower->BufferInfo : owner->Character().BufferInfo;
        if (state && state->BufferId) AddState(*unit, state->BufferId);
    }
}

void SaveNeeds(Player& player, const Run& run) {
    const auto unit = Find(run.team, &Msg::BattleUnitData::Uuid, player.id);
    if (!unit) return;
    auto& attributes = *player.Character().UnitAttr;
    attributes.Satiation = unit->UnitAttr->Satiation;
    attributes.Pressure = unit->UnitAttr->Pressure;
    // Writes 0 if no breakdown is left, which also clears one that ended during the run.
    player.Character().BufferInfo->BufferId = BreakdownOf(*unit);
    for (const auto& follower : player.State<Msg::L2C_RetinueListInfo>().RetinueList)
        if (const auto one = Find(run.team, &Msg::BattleUnitData::Uuid, follower->RId);
            one && one->OwnerId == player.id)
            FollowerFeels(player, *follower, one->UnitAttr->Pressure, BreakdownOf(*one));
    TellChanged(player, Flag::UnitAttr | Flag::Buff);
}

}  // namespace practice
