#pragma once
#include "practice/Player.h"

namespace Msg {
struct SkillData;
}

namespace practice {

// One lesson, paid by its owner: below the skill hall's limit, and below the level of whoever learns.
void Train(Player& player, Msg::SkillData& skill, int level);

}  // namespace practice
