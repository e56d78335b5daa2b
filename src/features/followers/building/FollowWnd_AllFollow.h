#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The list in the followers' building: the player's followers and a cell that leads to the book, or all followers.
class FollowWnd_AllFollow final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshCell();
    void MarkShown();
    void ShowCell(engine::Node* cell, int unitId);
    void OnClick(int unitId);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);

    Rows mLoopFollowView;  // rows by unit id
    UnitItems mHeads;
};

}  // namespace VurHotfixRunTime
