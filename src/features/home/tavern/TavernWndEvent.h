#pragma once

namespace VurHotfixRunTime::TavernWndEvent {

struct TavernInfoEvent {};
struct TavernRelaxEvent {
    int RoomType;
};
struct FreeFoodEvent {};
struct CookEvent {};            // the dish is ready
struct RestaurantEatEvent {};   // a dish of the house, or food out of the bag
struct RestaurantCookIdEvent {  // other recipes are known
    bool isNew;                 // there is one more
};

}  // namespace VurHotfixRunTime::TavernWndEvent
