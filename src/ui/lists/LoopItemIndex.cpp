#include "ui/lists/LoopItemIndex.h"

#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

void LoopItemIndex::ScrollCellIndex(int shown) {
    index = shown;
    if (std::exchange(isFind, false)) Find();
    RefreshData();
}

void LoopItemIndex::ScrollCellReturn() {
    if (index < 0) return;
    Dispose();
    StopListening();
    ReleaseIcons();
    index = -1;
}

engine::Node* LoopItemIndex::Child(std::string_view name) const {
    engine::Node* found = node()->Find(name);
    if (!found) Logger::LogWarningFormat("{0}: the cell has no \"{1}\"", node()->Name(), name);
    return found;
}

}  // namespace VurHotfixRunTime
