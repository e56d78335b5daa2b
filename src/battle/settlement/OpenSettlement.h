#pragma once
#include "standard.h"

namespace Msg {
struct L2C_NoticeSettleInfo;
}

namespace VurHotfixRunTime {

// Opens the one window that closes this kind of run. A team that has met its aim, but
// has not seen every room, may go back in first.
void OpenSettlement(const std::shared_ptr<Msg::L2C_NoticeSettleInfo>& notice, bool isExplored);

}  // namespace VurHotfixRunTime
