#pragma once
#include <set>

#include "framework/ControllerBase.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// The player's treasure maps: lists them, mixes them into better ones, and starts a run with one. The run itself is a
// dungeon run like all others.
class InfiniteController final : public VurHotfixFramework::ControllerBase {
public:
    using Item = std::shared_ptr<ItemData>;
    using Items = std::vector<Item>;

    // ---- Maps of the chosen qualities, the best first; all maps while no quality is chosen
    Items GetTreasureMaps() const;
    void RefreshQualitySelect(int quality, bool selected);
    // Returns what the workshop can mix: the materials of the bag, then the maps.
    Items GetAtelierItems() const;
    int GetTreasureMapsCount() const;   // maps of all qualities
    int CountPlain(int quality) const;  // maps without an affix or a raised level
    static int Capacity();
    bool IsFull() const { return GetTreasureMapsCount() >= Capacity(); }
    bool IsAlmostFull() const;

    // ---- Requests
    void ReqTreasureMix(const Items& maps, int recipe, int count);  // recipe: a row of TreasureMixBase
    void ReqTreasureMixBatch(int quality);                          // mixes all plain maps of a quality
    void ReqTreasureStartGame(const ItemData& map);

private:
    struct Replies;
    std::set<int> mQualitySelects;
};

// What the workshop has made; fired with null if the server refused.
struct RspTreasureMixEvent {
    std::shared_ptr<Msg::ItemData> Data;
};
struct QualitySelectEvent {};  // the choice of qualities has changed

}  // namespace VurHotfixRunTime
