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

// Keeps what the server tells of the tavern: its rooms, its kitchen and its dishes. Prices grow with what the player
// has bought that day.
class TavernController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    bool IsFoodReady() const;         // free food can be fetched
    int64_t FoodTime() const;         // when free food is ready; 0: not known
    int RelaxCount(int room) const;   // how often the player rested in this room
    int EatTimes(int dish) const;     // how often the player ate this dish
    bool MenuMatching(int id) const;  // the player knows the recipe
    std::vector<int> MenuIDs() const;

    // Whether the recipe is new: the recipe book has not shown it yet.
    bool NewMenuMatching(int id) const { return mNewMenuIDs.contains(id); }
    void ClearNewMenuID() { mNewMenuIDs.clear(); }

    // Returns what the tavern's level offers; null if the tables lack it.
    static const ::RestaurantBase* Restaurant();
    // Returns the materials and dishes of the main bag, sorted by id.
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
