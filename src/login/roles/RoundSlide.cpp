#include "login/roles/RoundSlide.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "framework/Game.h"
#include "framework/events/EventManager.h"
#include "login/LoginEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kSlots = 8, kSteps = 12;
constexpr float kStepAngle = 30, kSelectAngle = 310;
constexpr float kDragSpeed = 0.2f;  // degrees for each canvas unit

float Normalised(float angle) {
    if (angle > 360) angle -= 360;
    if (angle < 0) angle += 360;
    return angle;
}

float AngleOf(const engine::Node* node) { return node->LocalEulerAngles().z; }

void Turn(engine::Node* node, float angle) {
    const auto angles = node->LocalEulerAngles();
    node->SetLocalEulerAngles({angles.x, angles.y, angle});
}

}  // namespace

void RoundSlide::SetUnitRound(engine::Node* root) {
    if (!root) return;
    RoundRoot = root;
    UnitRounds.clear();
    for (const auto& slot : root->Children()) {
        UnitRounds.push_back(slot.get());
        if (slot->ChildCount() > 0) UnitHeads.push_back(slot->Child(0));
    }
    auto* receiver = node()->GetOrAdd<engine::PointerReceiver>();
    receiver->beginDrag.Set([this](engine::PointerEvent& event) { OnBeginDrag(event); });
    receiver->drag.Set([this](engine::PointerEvent& event) { OnDrag(event); });
    receiver->endDrag.Set([this](engine::PointerEvent&) { OnEndDrag(); });
    UpdateHeadAngle();
}

void RoundSlide::OnBeginDrag(engine::PointerEvent& event) {
    DragDistance = event.pressPosition.y;
    UpdateAngle = true;
    mTweener.Kill();
}

void RoundSlide::OnDrag(engine::PointerEvent& event) {
    if (!RoundRoot) return;
    const auto* scaler = node()->GetAbove<engine::CanvasScaler>();
    const float moved = (event.position.y - DragDistance) / (scaler ? scaler->ScaleFactor() : 1);
    Turn(RoundRoot, Normalised(AngleOf(RoundRoot) + moved * kDragSpeed));
    DragDistance = event.position.y;
}

void RoundSlide::OnEndDrag() {
    UpdateAngle = false;
    UpdateHeadAngle();
    const int index = (HeadIndex + 3) % kSlots;
    Game::EventMgr().FireNow(CreateRoleEvent::SlecetRoleIndexEvent{index});
    Select(index);
}

void RoundSlide::Select(int index, float time) {
    if (index < 0 || index >= static_cast<int>(UnitRounds.size()) || !RoundRoot) return;
    UpdateAngle = true;
    const float target = kSelectAngle - AngleOf(UnitRounds[static_cast<size_t>(index)]);
    if (time == 0) {
        RoundRoot->SetLocalEulerAngles({0, 0, target});
        return UpdateHeadAngle();
    }
    mTweener = engine::RotateTo(RoundRoot, {0, 0, target}, time);
    mTweener.SetEase(engine::Ease::InOutBack).OnComplete([self = engine::Ref(this)] {
        if (!self) return;
        self->UpdateAngle = false;
        self->UpdateHeadAngle();
    });
}

void RoundSlide::Update() {
    if (UpdateAngle) UpdateHeadAngle();
}

void RoundSlide::UpdateHeadAngle() {
    if (!RoundRoot) return;
    const int angle = static_cast<int>(AngleOf(RoundRoot));
    GetHeadIndex((angle + 29) / 30 % kSteps);
    for (const auto& head : UnitHeads)
        if (head) head->SetRotation({});  // the pictures stay upright
}

// Moves the ring on by the steps that the root has turned, the shorter way round.
void RoundSlide::GetHeadIndex(int step) {
    int moved = step - AngleIndex;
    if (moved == 0) return;
    if (moved > kSteps / 2) moved -= kSteps;
    if (moved < -kSteps / 2) moved += kSteps;
    HeadIndex = ((HeadIndex + moved) % kSlots + kSlots) % kSlots;
    AngleIndex = step;
    for (int count = 0; count < moved; ++count) MoveToTail();
    for (int count = 0; count < -moved; ++count) MoveToHead();
}

void RoundSlide::MoveToHead() {
    if (NextHeadIndex >= static_cast<int>(UnitRounds.size())) return;
    engine::Node* slot = UnitRounds[static_cast<size_t>(NextHeadIndex)];
    HeadAngle = Normalised(HeadAngle + kStepAngle);
    TailAngle = Normalised(AngleOf(slot) + kStepAngle);
    Turn(slot, HeadAngle);
    NextTailIndex = NextHeadIndex;
    NextHeadIndex = (NextHeadIndex + kSlots - 1) % kSlots;
}

void RoundSlide::MoveToTail() {
    if (NextTailIndex >= static_cast<int>(UnitRounds.size())) return;
    engine::Node* slot = UnitRounds[static_cast<size_t>(NextTailIndex)];
    HeadAngle = Normalised(AngleOf(slot) - kStepAngle);
    TailAngle = Normalised(TailAngle - kStepAngle);
    Turn(slot, TailAngle);
    NextHeadIndex = NextTailIndex;
    NextTailIndex = (NextTailIndex + 1) % kSlots;
}

}  // namespace VurHotfixRunTime
