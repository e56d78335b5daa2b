#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// What a meal needs from the features above (Provided.h).
namespace Features {
inline Provided<void()> Feed = OrPending("TavernController::ReqRestaurantFeed");
}

// Offers the player a meal at the tavern's price.
void OfferMeal();

}  // namespace VurHotfixRunTime
