#pragma once
#include "ui/lists/LoopItemIndex.h"

namespace VurHotfixRunTime {

// A row for one of all game servers, for lists outside ServerSlecetWnd.
class LoopServerInfo final : public ListCell<LoopServerInfo> {
protected:
    void Find() override;
    void RefreshData() override;
};

}  // namespace VurHotfixRunTime
