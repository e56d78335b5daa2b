#include "battle/dungeon/map/UnitCameraFollowComponent.h"

#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "framework/Game.h"
#include "startup/basics/Utility.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/units/Unit.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kSlowDown = 0;       // number of the timer that ends the higher speed
constexpr float kHurryTime = 2;    // seconds of higher speed
constexpr float kCovered = 0.25f;  // share of the way covered in each frame
constexpr float kLookBack = -1;
constexpr float kFightWidth = 5;  // a fight on a road needs more room

}  // namespace

void UnitCameraFollowComponent::Awake(Unit* owner, engine::Node* camera) {
    mOwner = owner;
    mCameraTrans = camera;
    mValidBound = {};
    mOff = 1;
    using Me = UnitCameraFollowComponent;
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoomEvent>(&Me::OnNewPlace);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoadEvent>(&Me::OnNewPlace);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&Me::OnFightStart);
    Listen<FightingCtrlEvents::NoticeEndFightEvent>(&Me::OnFightEnd);
    Listen<PveBattleCtrlEvents::SrvNoticeTrapResultEvent>(&Me::OnTrap);
    Listen<PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent>(&Me::OnMapObject);
    Listen<PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent>(&Me::OnMapObject);
}

void UnitCameraFollowComponent::Dispose() {
    Component::Dispose();
    StopListening();
    mTimer.Clear();
    mOwner = nullptr;
    mCameraTrans = nullptr;
}

void UnitCameraFollowComponent::Hurry(float factor) {
    mOff = factor;
    mTimer.AddTimer(kHurryTime, kSlowDown, [this](int number) {
        mTimer.RemoveTimer(number);
        mOff = 1;
    });
}

// Keeps the camera at this speed: replaces the timer that would bring back the normal speed.
void UnitCameraFollowComponent::KeepSpeed(float factor) {
    mOff = factor;
    mTimer.AddTimer(0, kSlowDown, [this](int number) { mTimer.RemoveTimer(number); });
}

void UnitCameraFollowComponent::LateUpdate() {
    mTimer.Update();
    Approach(std::min(mOff * kCovered, 1.0f));
}

void UnitCameraFollowComponent::Approach(float part) {
    if (!mCameraTrans) mCameraTrans = CameraHelper::CameraRootGo;
    if (!mOwner || !mOwner->Transform() || !mCameraTrans) return;
    const auto& run = Game::Get<PveBattleController>();
    const float highest = mValidBound.y + (run.IsFighting() && !run.IsInRoom() ? kFightWidth : 0);
    const auto* move = mOwner->MoveComponent();
    const float lookAhead = GameDefine::CameraFollowOffset + (move && move->IsLeftward() ? kLookBack : 0);
    const float wanted = mOwner->Transform()->Position().x + lookAhead;
    const float target = std::max(std::min(wanted, highest), mValidBound.x);
    const engine::Vec3 now = mCameraTrans->LocalPosition();
    if (Utility::CompareFloatValue(now.x, target)) return;
    mCameraTrans->SetLocalPosition({now.x + (target - now.x) * part, now.y, now.z});
}

}  // namespace VurHotfixRunTime
