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

// A skill as lists show it: picture, name, level, experience; locked until it is open. Its node is made from the shared
// template SkillCell. Without a record nobody has learnt it yet.
//
//   ShowSkillCell(*this, cell, id, skills.Find(id).get());
void ShowSkillCell(IconOwner& icons, engine::Node* cell, int skillID, const Msg::SkillData* skill);

// Experience within a level, "40/100" or, at the last one, that it is full.
void ShowSkillExp(engine::Node* bar, int skillID, int level, int exp);

}  // namespace VurHotfixRunTime
