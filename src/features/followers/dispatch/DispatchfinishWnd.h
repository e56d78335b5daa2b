#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// What an errand brought, and what those who were out have learned. Closing it takes the reward.
class DispatchfinishWnd final : public WindowBase {
public:
    DispatchfinishWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowFollower(engine::Node* row, int64_t rid, int exp);

    ItemBoxes mRewards, mExtra;
    Rows mFollowers;
    std::vector<std::unique_ptr<UnitItem>> mUnits;
};

}  // namespace VurHotfixRunTime
