#pragma once
#include "practice/fight/Fight.h"

namespace Msg {
struct TowerSettleInfo;
}

// Functions for modes in which units keep their wounds from one fight to the next.
namespace practice {

constexpr int kWhole = 100;  // percent

// Returns a part in percent: at least 1, unless the part is 0.
int Percent(uint32_t part, uint32_t whole);
int HealthOf(const Msg::BattleUnitData& unit);
void SetHealth(const Msg::BattleUnitData& unit, int percent);

// Returns how the units of the player's team fared, for the settlement.
std::vector<std::shared_ptr<Msg::TowerSettleInfo>> TeamResults(int64_t player, const Fight::Side& team);

}  // namespace practice
