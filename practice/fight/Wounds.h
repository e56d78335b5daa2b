#pragma once
#include "practice/fight/Fight.h"

namespace Msg {
struct TowerSettleInfo;
}

// What stays of a fight where wounds go along from one to the next.
namespace practice {

constexpr int kWhole = 100;  // percent

// Whoever lives has at least one.
int Percent(uint32_t part, uint32_t whole);
int HealthOf(const Msg::BattleUnitData& unit);
void SetHealth(const Msg::BattleUnitData& unit, int percent);

// How the player's people fared, for the settlement.
std::vector<std::shared_ptr<Msg::TowerSettleInfo>> Fared(int64_t player, const Fight::Side& team);

}  // namespace practice
