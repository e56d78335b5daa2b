#pragma once
#include "world/builders/GameBuilderBase.h"

namespace VurHotfixRunTime {

class Gathering;
class HudLandTimer;

// A finger on the farm: on a plot it does what can be done there, beside them the player follows it.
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
