#pragma once
#include "standard.h"

namespace Msg {
struct SkillData;
}
namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class IconOwner;

// Shows a skill in a list: picture, name, level, experience, and a lock until the skill is unlocked. The cell is made
// from the shared template SkillCell. Without a record the skill counts as not learnt.
//
//   ShowSkillCell(*this, cell, id, skills.Find(id).get());
void ShowSkillCell(IconOwner& icons, engine::Node* cell, int skillID, const Msg::SkillData* skill);

// Shows the experience within a level, "40/100"; at the last level, that the skill is complete.
void ShowSkillExp(engine::Node* bar, int skillID, int level, int exp);

}  // namespace VurHotfixRunTime
