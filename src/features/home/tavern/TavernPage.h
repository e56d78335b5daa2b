#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// A page of the tavern that shows how the player is: hungry, or worn out. It follows the character while it is shown.
class TavernPage : public WindowBase {
protected:
    void AfterShow() override;
    void BeforeClose() override;
    void ShowPlayer();

    UnitItems mHeads;
};

}  // namespace VurHotfixRunTime
