#include "world/units/UnitMoveComponent.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "startup/basics/Utility.h"
#include "world/builders/GameDefine.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

namespace {
constexpr const char *kRunning = "run", *kStanding = "idle_nat";
}

engine::Task<> UnitMoveComponent::Walk(engine::Vec3 distance) {
    End();
    const engine::Task<> walk = mEnd.GetTask();
    if (!mOwner || !mOwner->Transform()) {
        End();
        return walk;
    }
    mToPosition = mOwner->Position() + distance;
    Turn(distance.x <= 0);
    mIsMoveing = true;
    const auto* animation = mOwner->AnimationComponent();
    if (animation && animation->AnimationName() != kRunning) mOwner->PlayAnimation(kRunning, false);
    return walk;
}

void UnitMoveComponent::Update() {
    if (!mIsMoveing || !mOwner) return;
    const float x = mOwner->Position().x;
    if (Utility::CompareFloatValue(x, mToPosition.x)) {
        Stand();
        Game::EventMgr().FireNow(UnitEvents::UnitMoveEndEvent{mOwner->UUID()});
        return End();
    }
    const float speed = mToPosition.x < x ? GameDefine::UnitMoveBackSpeed : GameDefine::UnitMoveSpeed;
    float step = speed * engine::Time::Delta();
    if (std::abs(step) > std::abs(mToPosition.x - x)) step = mToPosition.x - x;
    mOwner->SetLocalPositionX(x + step);
}

void UnitMoveComponent::Stop() {
    Stand();
    End();
}

void UnitMoveComponent::FaceForward() { Turn(false); }

void UnitMoveComponent::Turn(bool isLeftward) {
    mIsLeftward = isLeftward;
    if (mOwner && mOwner->Transform()) mOwner->Transform()->SetLocalEulerAngles({0, isLeftward ? 180.0f : 0, 0});
}

void UnitMoveComponent::Stand() {
    mIsMoveing = false;
    const auto* animation = mOwner ? mOwner->AnimationComponent() : nullptr;
    if (animation && animation->AnimationName() != kStanding) mOwner->PlayAnimation(kStanding, false, TimeScale);
}

// Ends the task of Walk. Replaces mEnd first, as code that waits for the end may call Walk again at once.
void UnitMoveComponent::End() { std::exchange(mEnd, {}).Set(); }

void UnitMoveComponent::Dispose() {
    Component::Dispose();
    mIsMoveing = false;
    mOwner = nullptr;
    End();
}

// ---- Touches that move the player's unit

void UnitMoveCtrlComponent::Awake(Unit* owner) {
    mOwner = owner;
    Listen<UnitEvents::SceneTouchEvent>(&UnitMoveCtrlComponent::OnSceneTouch);
}

void UnitMoveCtrlComponent::Dispose() {
    Component::Dispose();
    mOwner = nullptr;
    StopListening();
}

void UnitMoveCtrlComponent::OnSceneTouch(const UnitEvents::SceneTouchEvent& event) {
    if (!event.IsTouched || !mOwner) return;
    const bool isRight = event.TouchedPoint.x > mOwner->Position().x;
    Game::EventMgr().FireNow(UnitEvents::UnitTouchedForMoveEvent{isRight ? EDirection::Right : EDirection::Left});
}

}  // namespace VurHotfixRunTime
