#pragma once
#include "framework/events/EventListener.h"
#include "world/builders/GameBuilderBase.h"

namespace VurHotfixRunTime {

class PartyWalk;

// Handles touches on a dungeon's map: a finger held on the ground leads the party along; a tap on an object sends the
// party there, and acts on the object when it is in reach.
class PVEGameToucher final : public GameToucherBase, public VurHotfixFramework::EventListener {
public:
    explicit PVEGameToucher(PartyWalk& walk);
    void Update(float deltaTime) override;
    void Touched(engine::Vec2 position) override;
    void TouchEnd() override { mIsTouchedScene = false; }
    void Release() override;

private:
    static constexpr float CHECK_TOUCHED_STATIONARY_TIME = 0.05f;
    void Reset();
    void LeadAlong(engine::Vec2 position);
    void GoToItem();

    PartyWalk& mWalk;
    bool mIsTouchedScene = false;
    std::optional<int> mMapObjID;  // the object that the party walks to
    float mPause = 0;              // seconds since the touch was last checked
};

}  // namespace VurHotfixRunTime
