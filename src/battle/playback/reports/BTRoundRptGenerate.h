#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct RoundReport;
}

namespace VurHotfixRunTime {

class BTRoundRptGenerate {
public:
    // Returns the playback of a whole round at one of the fight's speeds, 1 to 3.
    static BT::BTNodePtr GenerateRoundReportNode(const Msg::RoundReport& report, int speed);
};

}  // namespace VurHotfixRunTime
