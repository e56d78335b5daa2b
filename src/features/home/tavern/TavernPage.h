#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// A page of the tavern that shows the player's health, satiation and pressure, and keeps them up to date.
class TavernPage : public WindowBase {
protected:
    void AfterShow() override;
    void BeforeClose() override;
    void ShowPlayer();

    UnitItems mHeads;
};

}  // namespace VurHotfixRunTime
