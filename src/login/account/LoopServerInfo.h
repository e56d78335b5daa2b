#pragma once
#include "ui/lists/LoopItemIndex.h"

namespace VurHotfixRunTime {

// A list row that shows one game server, for lists outside ServerSlecetWnd.
class LoopServerInfo final : public ListCell<LoopServerInfo> {
protected:
    void Find() override;
    void RefreshData() override;
};

}  // namespace VurHotfixRunTime
