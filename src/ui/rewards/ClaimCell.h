#pragma once
#include "engine/Component.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Items.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// How far a reward is, as the server counts it.
enum class EClaim { NotYet, Ready, Taken };

// What can be taken comes first, what was taken last: for stable sorting.
inline int ClaimOrder(EClaim state) { return state == EClaim::Ready ? 0 : state == EClaim::NotYet ? 1 : 2; }

// A reward that waits for a touch: a ready one is claimed by it, any other tells what it is. It fills a node made from
// the shared template ItemCell, or one with such a cell "Item" below it, with the first thing of a row of RewardBase; a
// chest, which has no icon, opens a list of all it holds.
//
//   ClaimCell::Show(cell, {.state = EClaim{day.State}, .reward = row.reward, .claim = [id] { Sign().ReqGet(id); }});
class ClaimCell final : public engine::Component {
public:
    struct Reward {
        EClaim state = EClaim::NotYet;
        int reward = 0;  // 0: nothing to tell
        std::function<void()> claim;
        std::vector<ItemPair> items = {};  // in place of a row
        std::function<void()> tell = {};   // what it is, in place of its tip
    };
    // The node's children that show in one state only; those that are missing are skipped.
    struct Marks {
        const char* ready = "Ready";
        const char* taken = "Taken";
        const char* closed = "Closed";  // until it is taken
    };
    static void Show(engine::Node* cell, Reward reward) { Show(cell, std::move(reward), Marks()); }
    static void Show(engine::Node* cell, Reward reward, const Marks& marks);

    void Press();  // as a touch does

    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<ClaimCell>(); }
    void OnEnable() override { ShowItem(); }
    void OnDisable() override { mBox.OnUnspawn(); }

private:
    engine::Node* Item() const;
    std::vector<RewardBase::ItemData> Items() const;
    void ShowItem();

    Reward mReward;
    ItemBox mBox;
    WaitButton mClaiming;
};

}  // namespace VurHotfixRunTime
