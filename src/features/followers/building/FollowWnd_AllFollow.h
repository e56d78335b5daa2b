#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' building's list: those of the player and a place that leads to the book, or all there are.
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

    Rows mLoopFollowView;  // by their units
    UnitItems mHeads;
};

}  // namespace VurHotfixRunTime
