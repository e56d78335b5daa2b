#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// Shows what an errand brought, and its followers' experience. Closing the window removes the errand from the list.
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
