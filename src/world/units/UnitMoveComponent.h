#pragma once
#include "engine/Math.h"
#include "engine/Task.h"
#include "framework/events/EventListener.h"
#include "framework/objects/Entity.h"

namespace VurHotfixRunTime {

class Unit;
namespace UnitEvents {
struct SceneTouchEvent;
}

// Walks a unit along its scene, to the left more slowly than to the right.
class UnitMoveComponent final : public VurHotfixFramework::Component {
public:
    void Awake(Unit* owner) { mOwner = owner; }
    void Update() override;
    void Dispose() override;

    // Walks this distance from the unit's place. The task ends when the unit arrives, is stopped or is sent elsewhere.
    engine::Task<> Walk(engine::Vec3 distance);
    void Stop();
    void FaceForward();  // turns the unit forward again, after a walk to the left
    bool IsMoving() const { return mIsMoveing; }
    bool IsLeftward() const { return mIsLeftward; }  // true: the unit walks, or last walked, to the left
    float TimeScale = 1;                             // time scale of the idle clip after a walk

private:
    void Turn(bool isLeftward);
    void Stand();
    void End();

    Unit* mOwner = nullptr;
    bool mIsMoveing = false, mIsLeftward = false;
    engine::Vec3 mToPosition;
    engine::Completion<> mEnd;
};

// Turns a touch of the scene into left or right, for the player's own unit.
class UnitMoveCtrlComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner);
    void Dispose() override;

private:
    void OnSceneTouch(const UnitEvents::SceneTouchEvent& event);
    Unit* mOwner = nullptr;
};

}  // namespace VurHotfixRunTime
