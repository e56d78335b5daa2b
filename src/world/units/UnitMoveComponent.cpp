#include "world/units/UnitMoveComponent.h"

#include "battle/control/PveBattleCtrlEvents.h"
#include "engine/Time.h"
#include "framework/Game.h"
#include "startup/Utility.h"
#include "world/builders/GameDefine.h"
#include "world/units/Facades.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {

const ObjectEventFacadeAttribute<Ticked<UnitMoveComponent, Unit*>> sMove;
const ObjectEventFacadeAttribute<Woken<UnitMoveCtrlComponent, Unit*>> sMoveCtrl;
constexpr const char *kRunning = "run", *kStanding = "idle_nat";

}  // namespace

void UnitMoveComponent::Awake(Unit* owner) {
    mOwner = owner;
    mIsMoveing = false;
    TimeScale = 1;
    Listen<UnitEvents::UnitMoveStopEvent>(&UnitMoveComponent::OnMoveStop);
    Listen<UnitEvents::UnitMoveDistanceEvent>(&UnitMoveComponent::OnMoveDistance);
    Listen<UnitEvents::IgnoreUnitMoveDistanceEvent>(&UnitMoveComponent::OnIgnoreMoveDistance);
}

void UnitMoveComponent::Dispose() {
    Component::Dispose();
    StopListening();
    mTimer.Clear();
    mOwner = nullptr;
}

void UnitMoveComponent::OnMoveDistance(const UnitEvents::UnitMoveDistanceEvent& event) {
    if (!mOwner || !mOwner->AnimationComponent() || !mOwner->Transform()) return;
    if (event.UUID != 0 && event.UUID != mOwner->UUID()) return;
    mToPosition = mOwner->Position() + event.Distance;
    mOwner->Transform()->SetLocalEulerAngles({0, event.Distance.x > 0 ? 0 : 180.0f, 0});
    mIsMoveing = true;
    if (mOwner->AnimationComponent()->AnimationName() != kRunning) mOwner->PlayAnimation(kRunning, false);
}

void UnitMoveComponent::Update() {
    mTimer.Update();
    if (!mIsMoveing || !mOwner) return;
    const float x = mOwner->Position().x;
    if (Utility::CompareFloatValue(x, mToPosition.x)) return OnArrived();
    const float speed = mToPosition.x < x ? GameDefine::UnitMoveBackSpeed : GameDefine::UnitMoveSpeed;
    float step = speed * engine::Time::Delta();
    if (std::abs(step) > std::abs(mToPosition.x - x)) step = mToPosition.x - x;
    mOwner->SetLocalPositionX(x + step);
}

void UnitMoveComponent::OnArrived() {
    mIsMoveing = false;
    const int64_t uuid = mOwner->UUID();
    mOwner->PlayAnimation(kStanding, false, TimeScale);
    Game::EventMgr().FireNow(UnitEvents::UnitMoveEndEvent{uuid});
    if (UnitHelper::IsOwn(uuid)) Game::EventMgr().FireNow(PveBattleCtrlEvents::ModuleCurrCmdHandledEvent{});
}

void UnitMoveComponent::OnMoveStop() {
    mIsMoveing = false;
    const auto* animation = mOwner ? mOwner->AnimationComponent() : nullptr;
    if (animation && animation->AnimationName() != kStanding) mOwner->PlayAnimation(kStanding, false, TimeScale);
}

void UnitMoveComponent::OnIgnoreMoveDistance(const UnitEvents::IgnoreUnitMoveDistanceEvent& event) {
    if (event.flag)
        StopListening<UnitEvents::UnitMoveDistanceEvent>();
    else
        Listen<UnitEvents::UnitMoveDistanceEvent>(&UnitMoveComponent::OnMoveDistance);
}

// ---- Touches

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
