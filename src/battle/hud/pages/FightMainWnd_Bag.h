#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// The run's pack. A touch on something that does somebody good tells the fight, the map or the camp (SelectItemEvent),
// which then wait for whom it is meant for.
class FightMainWnd_Bag final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItemBox.clear(); }

private:
    void Refresh();
    void ClickItem(engine::Node* cell, const std::shared_ptr<ItemData>& item);

    UIGridTool mItemElemTool;
    std::vector<std::unique_ptr<ItemBox>> mItemBox;
};

}  // namespace VurHotfixRunTime
