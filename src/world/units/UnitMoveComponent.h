#pragma once
#include "engine/Math.h"
#include "framework/Entity.h"
#include "framework/EventListener.h"
#include "startup/TimeManager.h"

namespace VurHotfixRunTime {

class Unit;
namespace UnitEvents {
struct IgnoreUnitMoveDistanceEvent;
struct SceneTouchEvent;
struct UnitMoveDistanceEvent;
}  // namespace UnitEvents

// Walks a unit along its scene as UnitMoveDistanceEvent says. When the player's own unit arrives, the run's next
// command may follow.
class UnitMoveComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner);
    void Update();
    void Dispose() override;
    bool IsMoving() const { return mIsMoveing; }
    float TimeScale = 1;  // of the idle clip after a walk

private:
    void OnMoveDistance(const UnitEvents::UnitMoveDistanceEvent& event);
    void OnIgnoreMoveDistance(const UnitEvents::IgnoreUnitMoveDistanceEvent& event);
    void OnMoveStop();
    void OnArrived();

    Unit* mOwner = nullptr;
    bool mIsMoveing = false;
    engine::Vec3 mToPosition;
    TimeManager::TimerSpawnHelp mTimer;
};

// On the player's own unit: turns a touch of the scene into left or right.
class UnitMoveCtrlComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner);
    void Dispose() override;

private:
    void OnSceneTouch(const UnitEvents::SceneTouchEvent& event);
    Unit* mOwner = nullptr;
};

}  // namespace VurHotfixRunTime
