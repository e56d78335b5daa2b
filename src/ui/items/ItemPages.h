#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows received items, six to a page; each appears with a small animation. The nodes are "ItemContent" with the cell
// "Item", "LeftBtn" and "RightBtn".
class ItemPages {
public:
    using Items = std::vector<std::shared_ptr<ItemData>>;
    ItemPages() = default;
    ItemPages(const ItemPages&) = delete;  // the buttons hold a pointer to this object

    void Use(engine::Node* below);
    void Show(Items items);
    void Clear();

private:
    static constexpr int kPageSize = 6;
    int PageNum() const { return (static_cast<int>(mItems.size()) + kPageSize - 1) / kPageSize; }
    void ShowPage(int page);

    Items mItems;  // the items of all pages
    ItemBoxes mBoxes;
    engine::Ref<engine::Node> mLeft, mRight;
    int mNowPage = 1;
};

}  // namespace VurHotfixRunTime
