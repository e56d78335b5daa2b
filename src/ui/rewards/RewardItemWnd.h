#pragma once
#include "framework/Provided.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemPages.h"

struct TaskBase;

namespace VurHotfixRunTime {

// What this window asks of the features above (Provided.h).
namespace Features {
// Returns the finished task that waits to be handed in, or null; after the call it waits no more.
inline Provided<const ::TaskBase*()> GetTaskBase = OrPending("TaskController::GetTaskBase");
inline Provided<void(const ::TaskBase*)> TaskSubmit = OrPending("TaskController::TaskSubmit");
}  // namespace Features

// Shows the player what he received, six items to a page:
//
//   RewardItemWnd::ShowRewards(reply.Items);                   // as the server sent them
//   RewardItemWnd::ShowRewards(row->CommonItems.data);         // as a table lists them
//
// While a finished task waits, its name stands above the items and the button hands it in. Rewards that come meanwhile
// join those that are shown, or follow after a task's rewards.
class RewardItemWnd final : public WindowBase {
public:
    using TableItems = std::vector<RewardBase::ItemData>;
    using ReceivedItems = std::vector<std::shared_ptr<Msg::ItemData>>;
    RewardItemWnd() { SetWindowType(EWindowType::Tips); }
    static void ShowRewards(const TableItems& items);
    static void ShowRewards(const ReceivedItems& items);

    using Items = ItemPages::Items;
    void InitData(const Items& items);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct Reward {
        Items items;
        const ::TaskBase* task;  // the finished task that the button hands in, or null
    };
    void OnReward();

    std::deque<Reward> mRewards;  // the first one is shown
    ItemPages mPages;
    engine::Node *mMissionBg = nullptr, *mItemBg = nullptr;
    engine::Text* mMissionName = nullptr;
};

}  // namespace VurHotfixRunTime
