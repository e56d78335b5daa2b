#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// Functions of other features that a meal needs (Provided.h).
namespace Features {
inline Provided<void()> Feed = OrPending("TavernController::ReqRestaurantFeed");
}

// Offers the player a meal at the tavern's price.
void OfferMeal();

}  // namespace VurHotfixRunTime
