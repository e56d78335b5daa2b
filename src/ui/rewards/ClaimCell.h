#pragma once
#include "engine/Component.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Items.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// The state of a reward, with the server's numbers.
enum class EClaim { NotYet, Ready, Taken };

// Returns a key for stable sorting: rewards that can be taken come first, taken ones last.
inline int ClaimOrder(EClaim state) { return state == EClaim::Ready ? 0 : state == EClaim::NotYet ? 1 : 2; }

// Shows a reward; a touch claims it when it is ready, and otherwise opens its tip. The node is made from the shared
// template ItemCell, or has such a cell "Item" below it, and shows the first item of a row of RewardBase. A chest has
// no icon: a touch opens a list of all that it holds.
//
//   ClaimCell::Show(cell, {.state = EClaim{day.State}, .reward = row.reward, .claim = [id] { Sign().ReqGet(id); }});
class ClaimCell final : public engine::Component {
public:
    struct Reward {
        EClaim state = EClaim::NotYet;
        int reward = 0;  // row of RewardBase; 0: none
        std::function<void()> claim;
        std::vector<ItemPair> items = {};  // the reward's items, in place of a row of RewardBase
        std::function<void()> tell = {};   // runs at a touch, in place of opening the reward's tip
    };
    // The node's children that show in one state only; those that are missing are skipped.
    struct Marks {
        const char* ready = "Ready";
        const char* taken = "Taken";
        const char* closed = "Closed";  // shown until the reward is taken
    };
    static void Show(engine::Node* cell, Reward reward) { Show(cell, std::move(reward), Marks()); }
    static void Show(engine::Node* cell, Reward reward, const Marks& marks);

    void Press();  // does what a touch does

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
