#pragma once
#include "practice/Player.h"

namespace Msg {
struct SkillData;
}

namespace practice {

// One lesson, paid by its owner: up to the limit of whoever learns.
void Train(Player& player, Msg::SkillData& skill, int limit);
// What long lessons have taught beyond the limit counts once there is a higher one.
void RaiseSkills(Player& player);

}  // namespace practice
