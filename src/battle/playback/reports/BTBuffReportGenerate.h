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
    // Adds a node for each report to the parent. The parent's type says whether they play in turn or at once.
    static void GenerateBuffReportNode(const Reports& reports, BT::BTComposite& parent);
    // Returns a node that plays reports of the same kind at once, and one kind after the other.
    static BT::BTNodePtr GenerateBuffReportNodeForType(const std::vector<const Reports*>& lists);
};

}  // namespace VurHotfixRunTime
