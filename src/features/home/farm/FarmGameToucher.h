#pragma once
#include "world/builders/GameBuilderBase.h"

namespace VurHotfixRunTime {

class Gathering;
class HudLandTimer;

// Handles touches on the farm: on a plot, does what is possible there; beside the plots, lets the player walk.
class FarmGameToucher final : public GameToucherBase {
public:
    FarmGameToucher(const std::vector<std::shared_ptr<HudLandTimer>>& lands, Gathering& people)
        : mLands(lands), mPeople(people) {}
    void Touched(engine::Vec2 position) override;
    void TouchEnd() override;

private:
    const std::vector<std::shared_ptr<HudLandTimer>>& mLands;
    Gathering& mPeople;
};

}  // namespace VurHotfixRunTime
