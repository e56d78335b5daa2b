#pragma once
#include <set>

#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "ui/items/ItemData.h"

struct RestaurantBase;

namespace Msg {
struct RestaurantInfo;
}

namespace VurHotfixRunTime {

struct Recipe;

// The tavern: its rooms, its kitchen and its dishes, as the server keeps them. What it charges grows with what the
// player had that day.
class TavernController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    bool IsFoodReady() const;         // that costs nothing
    int64_t FoodTime() const;         // from when on; 0: not known
    int RelaxCount(int room) const;   // how often he rested there
    int EatTimes(int dish) const;     // how often he had it
    bool MenuMatching(int id) const;  // he knows the recipe
    std::vector<int> MenuIDs() const;

    // Recipes that no book has shown yet.
    bool NewMenuMatching(int id) const { return mNewMenuIDs.contains(id); }
    void ClearNewMenuID() { mNewMenuIDs.clear(); }

    // What the building's level offers; none when the tables lack it.
    static const ::RestaurantBase* Restaurant();
    // Materials and dishes of the main bag, by their ids.
    static std::vector<std::shared_ptr<ItemData>> GetFood();

    void ReqBuildInfo();
    void ReqRelax(int room);
    void ReqGetFreeFood();
    void ReqCook(const Recipe& recipe, int cookNum);
    bool IsCooking() const { return mCook.IsWaiting(); }
    void ReqRestaurantEat(int dish);
    struct Portion {
        int bagIndex, count;
    };
    void ReqRestaurantEatFood(const std::vector<Portion>& food);
    void ReqRestaurantFeed();

private:
    struct Replies;
    void FreeAlert() const;
    void Learn(const std::vector<int>& recipes);

    std::shared_ptr<const Msg::RestaurantInfo> mRestaurantInfo;
    std::set<int> mNewMenuIDs;
    SendOnce mFreeFood, mFeed, mCook;
};

}  // namespace VurHotfixRunTime
