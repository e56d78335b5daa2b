#pragma once
#include "engine/Node.h"
#include "framework/events/EventListener.h"
#include "framework/objects/Entity.h"
#include "startup/basics/TimeManager.h"

namespace VurHotfixRunTime {

class Unit;

// Lets the scene's camera follow the unit that leads a team. How fast it
// follows changes with what happens on the map.
//
//   unit->AddComponent<UnitCameraFollowComponent>(unit, CameraHelper::CameraRootGo);
class UnitCameraFollowComponent final : public VurHotfixFramework::Component, public VurHotfixFramework::EventListener {
public:
    void Awake(Unit* owner, engine::Node* camera);
    void LateUpdate() override;
    void Dispose() override;
    // Sets how far the camera may move to the left and right.
    void SetValidBound(engine::Vec2 bound) { mValidBound = bound; }
    void Arrive() { Approach(1); }  // moves the camera to its target at once

private:
    void OnNewPlace() { Hurry(4); }
    void OnTrap() { Hurry(2.5f); }
    void OnMapObject() { Hurry(2); }
    void OnFightStart() { KeepSpeed(1.8f); }
    void OnFightEnd() { KeepSpeed(1); }
    void Hurry(float factor);
    void KeepSpeed(float factor);
    void Approach(float part);  // moves the camera by this part of the remaining way

    Unit* mOwner = nullptr;
    engine::Ref<engine::Node> mCameraTrans;
    engine::Vec2 mValidBound;
    float mOff = 1;  // factor for the camera's speed; 1: normal
    TimeManager::TimerSpawnHelp mTimer;
};

}  // namespace VurHotfixRunTime
