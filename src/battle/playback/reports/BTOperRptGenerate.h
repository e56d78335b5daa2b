#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct OperaReport;
struct SkillOperReport;
}  // namespace Msg

namespace VurHotfixRunTime {

// What a unit did in its turn, as a tree: a skill with all that followed from it, or the use of an item.
class BTOperRptGenerate {
public:
    static BT::BTNodePtr GenerateOperRptNode(const Msg::OperaReport& report);
    // The answers of those whom the skill struck, each with its own counter skill.
    static BT::BTNodePtr GenerateCounters(const BT::BTDatabase& stage);
};

}  // namespace VurHotfixRunTime
