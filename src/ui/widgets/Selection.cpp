#include "ui/widgets/Selection.h"

#include "startup/Utility.h"

namespace VurHotfixRunTime {

void Selection::Bind(engine::Node* cell, int64_t key) {
    std::erase_if(mCells, [cell](const auto& bound) { return !bound.first || bound.first.get() == cell; });
    if (!cell) return;
    mCells.emplace_back(cell, key);
    Show(cell, key);
}

void Selection::Select(int64_t key) {
    mSelected = key;
    for (const auto& [cell, shown] : mCells) Show(cell, shown);
}

void Selection::Show(engine::Node* cell, int64_t key) const {
    if (cell) Utility::GameObj::SetActive(cell->Find(mMark), key == mSelected);
}

}  // namespace VurHotfixRunTime
