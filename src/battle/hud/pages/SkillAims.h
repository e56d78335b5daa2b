#pragma once

struct SkillBase;

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Lights a SkillGoal (assets/ui/shared): whom the skill can strike, and who is struck together.
void ShowAims(engine::Node* skillGoal, const SkillBase& skill);

}  // namespace VurHotfixRunTime
