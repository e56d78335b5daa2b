#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// Lists the player's books. A touch on a book lets the follower read it.
class FollowExpWnd final : public WindowBase {
public:
    void InitData(const RetinueInfo* follower);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mBooks.Clear(); }

private:
    const RetinueInfo* Follower() const;
    void RefreshElemTool();
    void Read(int itemId);
    void OnLvUpdate(const RetinueEvent::RetinueUpdateEvent& event);

    int mUnitId = 0;
    ItemBoxes mBooks;
};

}  // namespace VurHotfixRunTime
