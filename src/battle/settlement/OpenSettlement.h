#pragma once
#include "standard.h"

namespace Msg {
struct L2C_NoticeSettleInfo;
}

namespace VurHotfixRunTime {

// Opens the settlement window for this kind of run. A team that has met its aim without seeing every room is first
// asked whether to go back into the run.
void OpenSettlement(const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& notice, bool isExplored);

}  // namespace VurHotfixRunTime
