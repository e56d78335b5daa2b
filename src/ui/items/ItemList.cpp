#include "ui/items/ItemList.h"

#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"
#include "ui/items/Picks.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/PressAndHold.h"

namespace VurHotfixRunTime {

struct ItemList::Cell {
    void Clear() {
        if (!std::exchange(isEmpty, true)) box.Clear();
    }
    ItemBox box;
    bool isEmpty = true;  // the cell looks as in the template
};

ItemList::ItemList() = default;
ItemList::~ItemList() = default;

void ItemList::Use(engine::Node* place, engine::Node* cell) {
    mCells.clear();
    mItems.clear();
    mList = place ? place->Get<engine::RecyclingList>() : nullptr;
    if (!mList) return;
    if (cell) mList->SetTemplate(cell);
    mList->onShow.Set([this](engine::Node* node, int index) { ShowCell(node, index); });
}

void ItemList::OnHold(float seconds, Handle handle) {
    mHoldSeconds = seconds;
    mHold = std::move(handle);
}

void ItemList::SayWhenEmpty(engine::Node* words) {
    Utility::GameObj::SetActive(mWords.get(), false);
    mWords = words;
}

void ItemList::Show(std::vector<Item> items, int cells) {
    const bool isAnew = std::exchange(mIsAnew, false) || mItems.empty();
    Fill(std::move(items), cells, isAnew ? 0 : engine::RecyclingList::kKeep);
}

void ItemList::ShowFromTop(std::vector<Item> items, int cells) { Fill(std::move(items), cells, 0); }

void ItemList::Fill(std::vector<Item> items, int cells, int first) {
    constexpr int kLeast = 20;
    mItems = std::move(items);
    if (!mList) return;
    const int count = static_cast<int>(mItems.size());
    if (cells == kFullRows) {
        const int columns = std::max(mList->columns, 1);
        cells = (std::max(count, kLeast) + columns - 1) / columns * columns;
    }
    const bool isSaid = mWords && std::ranges::count(mItems, nullptr) == count;
    Utility::GameObj::SetActive(mWords.get(), isSaid);
    mList->Fill(isSaid ? 0 : std::max(count, cells), first);
}

void ItemList::Refresh() {
    for (const auto& [node, cell] : mCells)
        if (node->ActiveSelf() && cell->box.ItemData) ShowMarks(cell->box);
}

void ItemList::Clear() {
    Fill({}, kAsItems, 0);
    Utility::GameObj::SetActive(mWords.get(), false);
    for (const auto& [node, cell] : mCells) cell->Clear();
}

// Returns a node's cell. The list makes its nodes as it needs them; each keeps its box.
ItemList::Cell& ItemList::CellOf(engine::Node* node) {
    auto& cell = mCells[node];
    if (cell) return *cell;
    cell = std::make_unique<Cell>();
    ItemBox& box = cell->box;
    box.InitElem(node);
    PointerListener::SetClick(node, [this, &box] {
        if (!box.ItemData) return;
        if (mClick)
            mClick(box);
        else
            TipsHelper::ShowTips(box.ItemGo, box.ItemData);
    });
    if (mHold)
        VurHotfixRunTime::OnHold(node, mHoldSeconds, [this, &box] {
            if (box.ItemData && mHold) mHold(box);
        });
    return *cell;
}

void ItemList::ShowCell(engine::Node* node, int index) {
    Cell& cell = CellOf(node);
    const Item item = index < static_cast<int>(mItems.size()) ? mItems[static_cast<size_t>(index)] : nullptr;
    if (!item || !item->ItemBase) return cell.Clear();
    cell.isEmpty = false;
    cell.box.RefreshByData(item, mLevel);
    ShowMarks(cell.box);
}

void ItemList::ShowMarks(ItemBox& box) {
    box.Mark(EItemMark::Picked, mPicks && mPicks->Has(*box.ItemData));
    if (mShow) mShow(box);
}

}  // namespace VurHotfixRunTime
