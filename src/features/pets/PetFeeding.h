#pragma once
#include "framework/events/EventListener.h"
#include "ui/items/HoldToFeed.h"

namespace VurHotfixRunTime {

class PetData;
struct PetListUpdateEvent;

// Feeds the shown pet: shows its level, its experience, its foods and the button that feeds it, in the nodes "ExpTips",
// "ExpItems" and "LevelUpBtn" of a window.
class PetFeeding final : public VurHotfixFramework::EventListener {
public:
    void Use(engine::Node* view);
    void Show();
    void Stop() {
        mIsOpen = false;
        StopListening();
        mFoods.Stop();
    }

private:
    int Feed(int portion);
    void OnListUpdate(const PetListUpdateEvent& event);

    engine::Ref<engine::Node> mView;
    FoodRow mFoods;
    HoldToFeed mFeeding;
    int mExp = 0;  // experience that one piece of the current food gives
    bool mIsOpen = false;
};

}  // namespace VurHotfixRunTime
