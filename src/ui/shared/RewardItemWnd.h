#pragma once
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowBase.h"
#include "ui/shared/ItemBox.h"

struct TaskBase;

namespace Msg {
struct ItemData;
}

namespace VurHotfixRunTime {

// Shows the player what he received, six items to a page:
//
//   RewardItemWnd::Show(reply.Items);                   // as the server sent them
//   RewardItemWnd::Show(row->CommonItems.data);         // as a table lists them
//
// A finished task that waits is handed in with the button.
class RewardItemWnd final : public WindowBase {
public:
    using TableItems = std::vector<RewardBase::ItemData>;
    using ReceivedItems = std::vector<std::shared_ptr<Msg::ItemData>>;
    RewardItemWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "RewardItemWnd"; }
    // One of the two.
    void InitData(const TableItems& itemDataList, const ReceivedItems& obtainItems);
    static void Show(const TableItems& items);
    static void Show(const ReceivedItems& items);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static constexpr int PAGE_SIZE = 6;
    void ShowPage(int page);
    void OnReward();

    ItemBoxes mRewardItemBoxs;
    std::vector<std::shared_ptr<ItemData>> mRewardItemDatas;  // of all pages
    engine::Node *mMissionBg = nullptr, *mItemBg = nullptr, *mLeftBtn = nullptr, *mRightBtn = nullptr;
    engine::Text* mMissionName = nullptr;
    const ::TaskBase* mTaskBase = nullptr;
    bool mIsSubmitted = false;
    int mPageNum = 0, mNowPage = 1;
};

namespace TaskEvent {
// A task was handed in from the rewards popup.
struct TaskDoneEvent {
    int TaskID;
};
}  // namespace TaskEvent

}  // namespace VurHotfixRunTime
