#include "ui/items/Picks.h"

#include "engine/Node.h"
#include "engine/ui/Controls.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

// Returns what tells the item from others: its cell's number (negative for gems and treasure maps), else the item's id.
int64_t Picks::KeyOf(const ItemData& item) {
    if (item.SysItemSlot) return ~item.SysItemSlot->Idx;
    return item.slot ? item.slot->Index : item.ID();
}

void Picks::Limit(int most, int textId) {
    mMost = most;
    mTooMany = textId;
}

bool Picks::Toggle(const Item& item) {
    if (!item || !Has(*item)) return Add(item);
    Remove(*item);
    return false;
}

bool Picks::Add(const Item& item, int count) {
    if (!item || (mRule && !mRule(*item))) return false;
    if (!Has(*item) && Count() >= mMost) {
        if (mTooMany) TipsWnd::ShowText(mTooMany);
        return false;
    }
    mPicks.Set(KeyOf(*item), {item, count == kAll ? item->Count : std::min(count, item->Count)});
    Tell();
    return true;
}

void Picks::Remove(const ItemData& item) {
    if (mPicks.Remove(KeyOf(item))) Tell();
}

void Picks::Clear() {
    if (mPicks.Empty()) return;
    mPicks.Clear();
    Tell();
}

void Picks::AddAll(const std::vector<Item>& items, const std::function<bool(const ItemData& item)>& which) {
    for (const Item& item : items)
        if (item && Count() < mMost && which(*item)) mPicks.Set(KeyOf(*item), {item, item->Count});
    Tell();
}

void Picks::RemoveAll(const std::function<bool(const ItemData& item)>& which) {
    for (const auto& [item, count] : All())
        if (which(*item)) mPicks.Remove(KeyOf(*item));
    Tell();
}

void Picks::DropChanged(const std::vector<std::shared_ptr<Msg::Slot>>& slots) {
    bool isDropped = false;
    for (const auto& slot : slots) isDropped |= mPicks.Remove(slot->Index);
    if (isDropped) Tell();
}

void QualityChecks::Use(engine::Node* place, std::function<void(int quality, bool on)> chosen) {
    mPlace = place;
    for (size_t quality = 0; place && quality < place->ChildCount(); ++quality)
        if (auto* check = place->Child(quality)->Get<engine::Toggle>())
            check->onChanged.Set([chosen, quality](bool on) { chosen(static_cast<int>(quality), on); });
}

void QualityChecks::Clear() {
    for (size_t quality = 0; mPlace && quality < mPlace->ChildCount(); ++quality)
        if (auto* check = mPlace->Child(quality)->Get<engine::Toggle>()) check->SetOn(false, false);
}

}  // namespace VurHotfixRunTime
