#pragma once
#include "practice/run/Run.h"
#include "protocol/Abyss.h"

struct AbyssBossBase;

namespace practice {

// Items that the team rolls for: each goes to the highest number.
struct Roll {
    std::vector<std::shared_ptr<Msg::RollEquipData>> items;
    int64_t ends = 0;
};
void TellRoll(Player& player, const Run& run);  // sends the items for which the team rolls, if there are any
// Decides for a player who leaves the team: the numbers that he has rolled still count, all other items he passes. When
// the last player leaves, the roll ends at once.
void PassRolls(const Player& player, Run& run);
void BeginRoll(Run& run, const AbyssBossBase& boss, const std::vector<std::shared_ptr<Msg::TeamPlayer>>& team);

}  // namespace practice
