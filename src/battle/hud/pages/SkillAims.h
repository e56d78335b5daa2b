#pragma once

struct SkillBase;

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Lights the places in a SkillGoal (assets/ui/shared) that the skill can hit, and links those that it hits together.
void ShowAims(engine::Node* skillGoal, const SkillBase& skill);

}  // namespace VurHotfixRunTime
