#pragma once
#include "framework/Provided.h"
#include "standard.h"

namespace VurHotfixRunTime {

// What it asks of the features above (Provided.h).
namespace Features {
inline Provided<void()> Feed = OrPending("TavernController::ReqRestaurantFeed");
}

// What it costs to fill the formation's stomachs: for the hunger, and for the pressure that weighs on each on average.
int MealCost(int satiation, const std::vector<int>& pressures, int perPressure, int perHunger);

// Offers the player a meal at the tavern's price.
void OfferMeal();

}  // namespace VurHotfixRunTime
