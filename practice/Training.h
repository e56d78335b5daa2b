#pragma once
#include "practice/Player.h"

namespace Msg {
struct SkillData;
}

namespace practice {

// Trains a skill once, at the player's cost. This can raise the skill's level, at most to `limit`.
void Train(Player& player, Msg::SkillData& skill, int limit);
// Raises the skills that have experience beyond their old limit, once the limit is higher.
void RaiseSkills(Player& player);

}  // namespace practice
