#pragma once

namespace VurHotfixRunTime::TavernWndEvent {

struct TavernInfoEvent {};
struct TavernRelaxEvent {
    int RoomType;
};
struct FreeFoodEvent {};
struct CookEvent {};            // the dish is ready
struct RestaurantEatEvent {};   // the player has eaten a dish of the tavern, or his own food
struct RestaurantCookIdEvent {  // the known recipes have changed
    bool isNew;                 // there is a new recipe
};

}  // namespace VurHotfixRunTime::TavernWndEvent
