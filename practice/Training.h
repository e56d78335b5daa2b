#pragma once
#include "practice/Player.h"

namespace Msg {
struct SkillData;
}

namespace practice {

// Gives a skill one lesson, which the player pays; the skill rises at most to the limit.
void Train(Player& player, Msg::SkillData& skill, int limit);
// Raises the skills that have experience beyond their old limit, once the limit is higher.
void RaiseSkills(Player& player);

}  // namespace practice
