#pragma once

namespace VurHotfixRunTime::TavernWndEvent {

struct TavernInfoEvent {};
struct TavernRelaxEvent {
    int RoomType;
};
struct FreeFoodEvent {};
struct CookEvent {
    bool isCooked;  // else it was refused
};
struct RestaurantEatEvent {};     // a dish of the house, or food out of the bag
struct RestaurantCookIdEvent {};  // other recipes are known

}  // namespace VurHotfixRunTime::TavernWndEvent
