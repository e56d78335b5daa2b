#include "ui/items/ItemPages.h"

#include "engine/world/Animator.h"
#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

void ItemPages::Use(engine::Node* below) {
    mBoxes = ItemBoxes(GameObj::Find(below, "ItemContent"), GameObj::Find(below, "Item"));
    mLeft = GameObj::Find(below, "LeftBtn");
    mRight = GameObj::Find(below, "RightBtn");
    PointerListener::SetClick(mLeft, [this] { ShowPage(mNowPage - 1); });
    PointerListener::SetClick(mRight, [this] { ShowPage(mNowPage + 1); });
}

void ItemPages::Show(Items items) {
    mItems = std::move(items);
    ShowPage(1);
}

void ItemPages::ShowPage(int page) {
    constexpr const char* kAppear = "E_ui_gxhdwp_CPvur_vdk_001";
    if (page < 1 || page > std::max(PageNum(), 1)) return;
    mNowPage = page;
    GameObj::SetActive(mLeft, page > 1);
    GameObj::SetActive(mRight, page < PageNum());
    const size_t first = static_cast<size_t>(kPageSize * (page - 1));
    const size_t last = std::min(first + kPageSize, mItems.size());
    mBoxes.Show(std::span(mItems).subspan(first, last - first));
    for (int index = 0; index < mBoxes.Count(); ++index)
        if (auto* animator = mBoxes.Get(index)->ItemGo->Get<engine::Animator>()) animator->Play(kAppear);
}

void ItemPages::Clear() {
    mBoxes.Clear();
    for (auto& item : mItems) ItemData::Unspawn(item);
    mItems.clear();
}

}  // namespace VurHotfixRunTime
