#pragma once
#include "engine/ui/RecyclingList.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

class Picks;

// A long list of item cells, of which only those in view exist: a bag of a thousand items opens as fast as one of ten.
//
//   mBag.Use(Find("BagView"));                                    // in AfterInit: a node with a <RecyclingList/>
//   mBag.OnClick([this](ItemBox& box) { Sell(box.ItemData); });   // an item was touched; left out, its tips open
//   mBag.OnHold(0.4f, [this](ItemBox& box) { ShowTips(box); });   // no click follows then
//   mBag.OnShow([](ItemBox& box) { box.Mark(EItemMark::New, ...); });
//
//   mBag.Show(items);                                             // in AfterShow; none stands for an empty cell
//   mBag.Show(items, ItemList::kFullRows);                        // with empty cells behind them
//
// Short ones, the rewards of a letter say, are ItemBoxes.
class ItemList {
public:
    using Item = std::shared_ptr<ItemData>;
    using Handle = std::function<void(ItemBox& box)>;

    ItemList();
    ItemList(const ItemList&) = delete;  // its cells call it
    ItemList& operator=(const ItemList&) = delete;
    ~ItemList();

    // The cell is the list's template unless it is given.
    void Use(engine::Node* place, engine::Node* cell = nullptr);
    void OnClick(Handle handle) { mClick = std::move(handle); }
    void OnHold(float seconds, Handle handle);
    // Equipment is marked that is too much for this level; 0: for the player's. Counts from the next Show.
    void ForLevel(int level) { mLevel = level; }
    // Whenever a cell shows an item, and with Refresh: sets all marks that may differ.
    void OnShow(Handle handle) { mShow = std::move(handle); }
    // Words that stand in place of all cells when there is no item; none: empty cells say enough.
    void SayWhenEmpty(engine::Node* words);
    // Marks what is picked. The picks live as long as the list.
    void ShowPicks(const Picks& picks) { mPicks = &picks; }

    // As many cells as items, or this many; kFullRows: at least twenty, and no row that ends early.
    static constexpr int kAsItems = 0, kFullRows = -1;
    void Show(std::vector<Item> items, int cells = kAsItems);
    // The view begins with the first item again.
    void ShowFromTop(std::vector<Item> items, int cells = kAsItems);
    // The player has asked for others: the next Show does so, too.
    void BeginAnew() { mIsAnew = true; }
    // The marks of what is in view.
    void Refresh();
    // Lets go of all items and icons: before the window closes.
    void Clear();

    const std::vector<Item>& Items() const { return mItems; }
    int Cells() const { return mList ? mList->Count() : 0; }

private:
    struct Cell;
    void Fill(std::vector<Item> items, int cells, int first);
    void ShowCell(engine::Node* node, int index);
    void ShowMarks(ItemBox& box);
    Cell& CellOf(engine::Node* node);

    engine::Ref<engine::RecyclingList> mList;
    engine::Ref<engine::Node> mWords;
    std::vector<Item> mItems;
    std::unordered_map<engine::Node*, std::unique_ptr<Cell>> mCells;
    const Picks* mPicks = nullptr;
    Handle mClick, mHold, mShow;
    float mHoldSeconds = 0;
    int mLevel = 0;
    bool mIsAnew = false;
};

}  // namespace VurHotfixRunTime
