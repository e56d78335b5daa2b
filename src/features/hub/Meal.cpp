/*
 * Adds a meal button to the hub and prices the meal from the hero's satiation and the pressure of
 * the hero and his followers. A press only leads to a question; Features::Feed is called once the
 * player agrees.
 */
#include "features/hub/Meal.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "framework/Game.h"
#include "protocol/CreateRole.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "rules/KnownItem.h"
#include "rules/MealCost.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

static const HubButton sButton{{.name = "Btn", .press = OfferMeal, .unlock = {{ClientBuildingType::Jiulou, 2}}}};

void OfferMeal() {
    const auto& character = Game::Get<CharacterDataController>();
    if (!character.CharacterData() || !character.CharacterData()->UnitAttr || !character.GameMoney()) return;
    const Msg::UnitAttr& attributes = *character.CharacterData()->UnitAttr;
    // The hero's pressure comes first, then one entry for each follower in the formation whose
    // info and attributes are present.
    std::vector<int> pressures{static_cast<int>(attributes.Pressure)};
    const auto& retinue = Game::Get<RetinueController>();
    for (const int64_t id : retinue.Formation())
        if (const RetinueInfo* follower = retinue.GetRetinueInfo(id); follower && follower->mRetinueData->UnitAttr)
            pressures.push_back(static_cast<int>(follower->mRetinueData->UnitAttr->Pressure));

    int perPressure = 0, perHunger = 0;
    const std::string prices = CommonHelper::GetMessyBase(1213);
    // The text holds two prices, pressure first: "3,5" means 3 for pressure and 5 for hunger.
    // Unless both can be read, no meal is offered.
    if (std::sscanf(prices.c_str(), "%d,%d", &perPressure, &perHunger) != 2) return;
    const int cost = MealCost(static_cast<int>(attributes.Satiation), pressures, perPressure, perHunger);
    if (cost == 0) return TipsWnd::ShowText(31029);
    if (!CheckAfford(KnownItem::Copper, cost)) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(12114, cost), [] { Features::Feed(); });
}

}  // namespace VurHotfixRunTime
