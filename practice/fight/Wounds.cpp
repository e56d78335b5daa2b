/*
 * Converts health to whole percentages and back, and lists a team's condition for the settlement.
 * Both conversions round down.
 */
#include "practice/fight/Wounds.h"

#include "practice/Lists.h"
#include "protocol/DailyTower.h"
#include "protocol/Units.h"

namespace practice {

// One of 300 works out as 0 and is raised to 1. The product is 64 bits wide so that it cannot
// overflow, and a whole of 0 is divided by as 1.
int Percent(uint32_t part, uint32_t whole) {
    return part ? std::max(static_cast<int>(uint64_t{part} * kWhole / std::max(whole, 1u)), 1) : 0;
}

int HealthOf(const Msg::BattleUnitData& unit) { return Percent(unit.UnitAttr->Hp, unit.UnitAttr->MaxHp); }

void SetHealth(const Msg::BattleUnitData& unit, int percent) {
    auto& attributes = *unit.UnitAttr;
    // Even 0 percent leaves 1 health, so this never makes a unit dead.
    attributes.Hp = std::max(attributes.MaxHp * static_cast<uint32_t>(percent) / kWhole, 1u);
}

std::vector<std::shared_ptr<Msg::TowerSettleInfo>> TeamResults(int64_t player, const Fight::Side& team) {
    std::vector<std::shared_ptr<Msg::TowerSettleInfo>> info;
    for (const auto& unit : team) {
        auto& member = Add(info);
        member.RoleId = static_cast<int>(unit->UnitId);
        member.CurrentHp = static_cast<int>(unit->UnitAttr->Hp);
        member.MaxHp = static_cast<int>(unit->UnitAttr->MaxHp);
        member.CurPressure = static_cast<int>(unit->UnitAttr->Pressure);
        member.MaxPressure = kWhole;
        member.IsDead = unit->UnitAttr->Hp == 0;
        member.Isfollow = unit->Uuid != player;
    }
    return info;
}

}  // namespace practice
