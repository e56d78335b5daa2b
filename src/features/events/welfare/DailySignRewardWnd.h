#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows one item that the player was given, large and with its name.
class DailySignRewardWnd final : public WindowBase {
public:
    using Items = std::vector<std::shared_ptr<Msg::ItemData>>;
    DailySignRewardWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const Items& items) { mRewardItemData = items; }  // shows only the first item

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    Items mRewardItemData;
    ItemBoxes mItem;
};

}  // namespace VurHotfixRunTime
