#pragma once
#include <set>

#include "framework/ControllerBase.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// The player's treasure maps: which there are, what can be made of them, and the way into one. The run itself is one
// like all others.
class InfiniteController final : public VurHotfixFramework::ControllerBase {
public:
    using Item = std::shared_ptr<ItemData>;
    using Items = std::vector<Item>;

    // ---- Maps, best first, as the chosen qualities let them through; none chosen: all
    Items GetTreasureMaps() const;
    void RefreshQualitySelect(int quality, bool selected);
    // What the workshop works with: the materials of the bag, then the maps.
    Items GetAtelierItems() const;
    int GetTreasureMapsCount() const;   // of all qualities
    int CountPlain(int quality) const;  // without anything special about them
    static int Capacity();
    bool IsFull() const { return GetTreasureMapsCount() >= Capacity(); }
    bool IsAlmostFull() const;

    // ---- Requests
    void ReqTreasureMix(const Items& maps, int recipe, int count);  // a row of TreasureMixBase, so many times
    void ReqTreasureMixBatch(int quality);                          // all plain maps of it
    void ReqTreasureStartGame(const ItemData& map);

private:
    struct Replies;
    std::set<int> mQualitySelects;
};

// What the workshop made; fired for refusals, too, without an item.
struct RspTreasureMixEvent {
    std::shared_ptr<Msg::ItemData> Data;
};
struct QualitySelectEvent {};  // other qualities are shown

}  // namespace VurHotfixRunTime
