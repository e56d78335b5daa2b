#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct BuffReport;
}

namespace VurHotfixRunTime {

// What buffs do, as nodes.
class BTBuffReportGenerate {
public:
    using Reports = std::vector<std::shared_ptr<Msg::BuffReport>>;
    // One after the other, or all at once, as the parent plays its children.
    static void GenerateBuffReportNode(const Reports& reports, BT::BTComposite& parent);
    // Those of one kind together; the kinds in the order in which they come.
    static BT::BTNodePtr GenerateBuffReportNodeForType(const std::vector<const Reports*>& lists);
};

}  // namespace VurHotfixRunTime
