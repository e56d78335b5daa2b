#pragma once
#include "engine/ui/RecyclingList.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

class Picks;

// A long list of item cells, of which only those in view exist: a bag of a thousand items opens as fast as one of ten.
//
//   mBag.Use(Find("BagView"));                                    // in AfterInit: a node with a <RecyclingList/>
//   mBag.OnClick([this](ItemBox& box) { Sell(box.ItemData); });   // in place of opening the item's tip
//   mBag.OnHold(0.4f, [this](ItemBox& box) { ShowTips(box); });   // no click follows then
//   mBag.OnShow([](ItemBox& box) { box.Mark(EItemMark::New, ...); });
//
//   mBag.Show(items);                                             // in AfterShow; a null item shows an empty cell
//   mBag.Show(items, ItemList::kFullRows);                        // adds empty cells up to full rows
//
// For short lists, such as the rewards of a letter, use ItemBoxes.
class ItemList {
public:
    using Item = std::shared_ptr<ItemData>;
    using Handle = std::function<void(ItemBox& box)>;

    ItemList();
    ItemList(const ItemList&) = delete;  // the cells hold a pointer to this list
    ItemList& operator=(const ItemList&) = delete;
    ~ItemList();

    // Uses the list's own template unless a cell is given.
    void Use(engine::Node* place, engine::Node* cell = nullptr);
    void OnClick(Handle handle) { mClick = std::move(handle); }
    void OnHold(float seconds, Handle handle);
    // Marks equipment that needs a higher level than this; 0: than the player's level. Takes effect with the next Show.
    void SetWearerLevel(int level) { mLevel = level; }
    // Sets a handler that runs when a cell shows an item, and at Refresh. It must set every mark: cells are reused.
    void OnShow(Handle handle) { mShow = std::move(handle); }
    // Shows these words in place of all cells when there is no item. Null: the empty cells stay.
    void SayWhenEmpty(engine::Node* words);
    // Marks the picked items. The picks live as long as the list.
    void ShowPicks(const Picks& picks) { mPicks = &picks; }

    // The number of cells. kAsItems: one for each item; kFullRows: full rows, at least twenty cells; else this number.
    static constexpr int kAsItems = 0, kFullRows = -1;
    void Show(std::vector<Item> items, int cells = kAsItems);
    // Shows the items and scrolls back to the first one.
    void ShowFromTop(std::vector<Item> items, int cells = kAsItems);
    // Makes the next Show scroll back to the first item, because the player has asked for other items.
    void BeginAnew() { mIsAnew = true; }
    // Sets the marks of all cells in view again.
    void Refresh();
    // Releases all items and icons. Call it before the window closes.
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
