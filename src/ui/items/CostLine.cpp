#include "ui/items/CostLine.h"

#include "engine/ui/Controls.h"
#include "rules/Rules.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/PointerListener.h"
#include "ui/items/ItemData.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

static bool IsOnButton(const engine::Node* node) {
    while (node && !node->Get<engine::Button>()) node = node->Parent();
    return node != nullptr;
}

void CostLine::Use(engine::Node* line) {
    mLine = line;
    mIcon = Utility::GameObj::Find<engine::Image>(line, "Icon");
    mName = Utility::GameObj::Find<engine::Text>(line, "Name");
    mNum = Utility::GameObj::Find<engine::Text>(line, "Num");
    PointerListener::SetClick(line, [this] { ShowTips(); });
    if (mIcon && !IsOnButton(line)) mIcon->raycastTarget = true;  // on a button, touches belong to the button
}

void CostLine::Show(int itemId, int64_t needed) {
    const ItemBase* row = itemId ? ItemBaseManager::instance().FindOrLog(itemId) : nullptr;
    Utility::GameObj::SetActive(mLine.get(), row != nullptr);
    mItemId = row ? itemId : 0;
    mNeeded = needed;
    if (!row) return StopListening();
    SetIcon(mIcon, EIconType::Item, row->icon);
    if (mName) mName->SetText(row->name);
    Refresh();
    Listen<OwnedEvent>(&CostLine::Refresh);
}

bool CostLine::IsEnough() const { return Rules::IsEnough(mItemId, mNeeded); }

void CostLine::Refresh() { ShowHeld(mNum.get(), Rules::CountOwned(mItemId), mNeeded); }

void CostLine::ShowTips() {
    if (!mItemId) return;
    auto item = ItemData::Spawn();
    item->Init(mItemId);
    TipsHelper::ShowItemTips(mLine.get(), item, OpenBuildingType::RetinueStar);
}

}  // namespace VurHotfixRunTime
