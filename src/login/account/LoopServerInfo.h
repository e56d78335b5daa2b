#pragma once
#include "ui/lists/LoopItemIndex.h"

namespace VurHotfixRunTime {

// A row of the whole list as the server sent it, for lists outside ServerSlecetWnd.
class LoopServerInfo final : public ListCell<LoopServerInfo> {
protected:
    void Find() override;
    void RefreshData() override;
};

}  // namespace VurHotfixRunTime
