#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

// Shows the run's pack. A touch on food or supplies fires SelectItemEvent: a fight or a camp then asks for a target; at
// other times the player's character uses the item at once.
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
