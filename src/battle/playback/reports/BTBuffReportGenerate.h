#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct BuffReport;
}

namespace VurHotfixRunTime {

// Turns reports of buffs into nodes of a playback.
class BTBuffReportGenerate {
public:
    using Reports = std::vector<std::shared_ptr<Msg::BuffReport>>;
    // Adds the reports to the parent, which plays them one after the other or all at once.
    static void GenerateBuffReportNode(const Reports& reports, BT::BTComposite& parent);
    // Returns a node that plays reports of one kind together, the kinds in the order in which they come.
    static BT::BTNodePtr GenerateBuffReportNodeForType(const std::vector<const Reports*>& lists);
};

}  // namespace VurHotfixRunTime
