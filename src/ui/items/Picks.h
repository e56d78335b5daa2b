#pragma once
#include "engine/Node.h"
#include "startup/basics/Dictionary.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// What the player has picked from a list of items: to sell, to melt, to feed. An item is known by its cell, so a pick
// stays while the list is sorted or filled anew, and goes when its cell changes.
//
//   mPicks.Allow([](const ItemData& item) { return !IsLocked(item); });   // IsLocked itself tells the player why
//   mPicks.Limit(8);
//   mPicks.OnChange([this] { SetText("MoneyText", mPicks.Sum(PriceOf)); mBag.Refresh(); });
//
//   mBag.OnClick([this](ItemBox& box) { mPicks.Toggle(box.ItemData); });
//   void OnUpdate(const BagWndEvent::BagUpdateData& event) { mPicks.DropChanged(event.DataInfo); }
class Picks {
public:
    using Item = std::shared_ptr<ItemData>;
    struct Pick {
        Item item;
        int count = 0;
    };

    void Allow(std::function<bool(const ItemData& item)> rule) { mRule = std::move(rule); }
    // Sets how many items can be picked. One more is refused with this text, if there is one.
    void Limit(int most, int textId = 0);
    // Sets a handler that runs after picks have changed; only once when many change together.
    void OnChange(std::function<void()> changed) { mChanged = std::move(changed); }

    // Picks the item, or drops its pick. Returns whether it is picked now.
    bool Toggle(const Item& item);
    // Picks all pieces in an item's cell, or `count` of them. Returns false when the item may not be picked.
    bool Add(const Item& item, int count = kAll);
    void Remove(const ItemData& item);
    void Clear();
    // Picks the items that `which` accepts. Stops at the limit, without telling the player.
    void AddAll(const std::vector<Item>& items, const std::function<bool(const ItemData& item)>& which);
    void RemoveAll(const std::function<bool(const ItemData& item)>& which);
    void DropChanged(const std::vector<std::shared_ptr<Msg::Slot>>& slots);

    bool Has(const ItemData& item) const { return mPicks.Contains(KeyOf(item)); }
    int CountOf(const ItemData& item) const { return mPicks.Get(KeyOf(item)).count; }
    bool Empty() const { return mPicks.Empty(); }
    int Count() const { return static_cast<int>(mPicks.Count()); }
    std::vector<Pick> All() const { return mPicks.Values(); }  // in the order they were picked
    // Adds up what each pick is worth: value(item, count).
    template <class Value>
    int64_t Sum(Value value) const {
        int64_t sum = 0;
        for (const auto& [key, pick] : mPicks) sum += value(*pick.item, pick.count);
        return sum;
    }

private:
    static constexpr int kAll = -1;
    static int64_t KeyOf(const ItemData& item);
    void Tell() const {
        if (mChanged) mChanged();
    }

    Dictionary<int64_t, Pick> mPicks;
    std::function<bool(const ItemData& item)> mRule;
    std::function<void()> mChanged;
    int mMost = std::numeric_limits<int>::max(), mTooMany = 0;
};

// A row of check boxes, the first for quality 0, the next for 1 ...: a touch picks all items of that quality, or none.
//
//   mQualities.Use(Find("Quality"), [this](int quality, bool on) { ... });
class QualityChecks {
public:
    void Use(engine::Node* place, std::function<void(int quality, bool on)> chosen);
    void Clear();  // unchecks all boxes without calling the handler

private:
    engine::Ref<engine::Node> mPlace;
};

}  // namespace VurHotfixRunTime
