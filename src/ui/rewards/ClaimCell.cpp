#include "ui/rewards/ClaimCell.h"

#include "tables/catalogue/Items.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/rewards/ItemDetailsWnd.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

void ClaimCell::Show(engine::Node* cell, Reward reward, const Marks& marks) {
    if (!cell) return;
    const EClaim state = reward.state;
    const auto mark = [cell](const char* name, bool shown) {
        if (engine::Node* node = cell->Find(name)) node->SetActive(shown);
    };
    mark(marks.closed, state != EClaim::Taken);
    mark(marks.ready, state == EClaim::Ready);
    mark(marks.taken, state == EClaim::Taken);

    auto* shown = cell->GetOrAdd<ClaimCell>();
    shown->mReward = std::move(reward);
    shown->ShowItem();
    for (engine::Node* touched : {cell, shown->Item()}) PointerListener::SetClick(touched, [shown] { shown->Press(); });
}

engine::Node* ClaimCell::Item() const {
    engine::Node* item = node()->Find("Item");
    return item ? item : node();
}

std::vector<RewardBase::ItemData> ClaimCell::Items() const {
    std::vector<RewardBase::ItemData> items;
    for (const auto& [id, count] : mReward.items) {
        auto& item = items.emplace_back();
        item.ItemID = id;
        item.Count = static_cast<int>(count);
    }
    const auto* row = mReward.reward ? RewardBaseManager::instance().FindOrLog(mReward.reward) : nullptr;
    return row ? row->CommonItems.data : items;
}

void ClaimCell::ShowItem() {
    engine::Node* item = Item();
    const auto items = Items();
    if (items.empty() || !item->Find("Image_Icon")) {
        if (mBox.ItemData) mBox.Clear();  // the cell showed another reward before
        return;
    }
    const auto data = ItemData::Spawn();
    data->Init(items.front().ItemID, items.front().Count);
    if (mBox.ItemGo != item) mBox.InitElem(item);
    data->ItemBase ? mBox.RefreshByData(data) : mBox.Clear();
}

void ClaimCell::Press() {
    if (mReward.state == EClaim::Ready && mReward.claim) {
        mClaiming.Press(mReward.claim);
    } else if (mReward.tell) {
        mReward.tell();
    } else if (mBox.ItemData) {
        TipsHelper::ShowTips(mBox.ItemGo, mBox.ItemData);
    } else if (const auto items = Items(); !items.empty()) {
        Game::WindowsMgr().ShowWindow<ItemDetailsWnd>(items);
    }
}

}  // namespace VurHotfixRunTime
