#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct OperaReport;
struct SkillOperReport;
}  // namespace Msg

namespace VurHotfixRunTime {

// Turns what a unit did in its turn into a tree: a skill with all that followed from it, or the use of an item.
class BTOperRptGenerate {
public:
    // Kinds of buffs that only the client knows: a unit has one while it strikes twice, takes revenge or pursues.
    static constexpr int kDoubleHit = 1001, kRevengeHit = 1002, kPursitHit = 1003;
    static constexpr int kMarks[]{kDoubleHit, kRevengeHit, kPursitHit};

    static BT::BTNodePtr GenerateOperRptNode(const Msg::OperaReport& report);
    // Returns the counter-attacks of the skill's targets, each with the target's own counter skill.
    static BT::BTNodePtr GenerateCounters(const BT::BTDatabase& stage);
};

}  // namespace VurHotfixRunTime
