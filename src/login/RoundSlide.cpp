#include "login/RoundSlide.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "framework/EventManager.h"
#include "framework/Game.h"
#include "login/LoginEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr int SLOTS = 8, STEPS = 12;
constexpr float STEP_ANGLE = 30, SELECT_ANGLE = 310;
constexpr float DRAG_SPEED = 0.2f;  // degrees a unit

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
    DragDistance = event.position.y;
    UpdateAngle = true;
    mTweener.Kill();
}

void RoundSlide::OnDrag(engine::PointerEvent& event) {
    if (!RoundRoot) return;
    const auto* scaler = node()->GetAbove<engine::CanvasScaler>();
    const float moved = (event.position.y - DragDistance) / (scaler ? scaler->ScaleFactor() : 1);
    Turn(RoundRoot, Normalised(AngleOf(RoundRoot) + moved * DRAG_SPEED));
    DragDistance = event.position.y;
}

void RoundSlide::OnEndDrag() {
    UpdateAngle = false;
    const int index = (HeadIndex + 3) % SLOTS;
    Game::EventMgr().FireNow(CreateRoleEvent::SlecetRoleIndexEvent{index});
    Select(index);
}

void RoundSlide::Select(int index, float time) {
    if (index < 0 || index >= static_cast<int>(UnitRounds.size()) || !RoundRoot) return;
    UpdateAngle = true;
    const float target = SELECT_ANGLE - AngleOf(UnitRounds[static_cast<size_t>(index)]);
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
    GetHeadIndex((angle + 29) / 30 % STEPS);
    for (const auto& head : UnitHeads)
        if (head) head->SetRotation({});  // the pictures stay upright
}

// Moves the ring on by the steps that the root has turned, the shorter way round.
void RoundSlide::GetHeadIndex(int step) {
    int moved = step - AngleIndex;
    if (moved == 0) return;
    if (moved > STEPS / 2) moved -= STEPS;
    if (moved < -STEPS / 2) moved += STEPS;
    HeadIndex = ((HeadIndex + moved) % SLOTS + SLOTS) % SLOTS;
    AngleIndex = step;
    for (int count = 0; count < moved; ++count) MoveToTail();
    for (int count = 0; count < -moved; ++count) MoveToHead();
}

void RoundSlide::MoveToHead() {
    if (NextHeadIndex >= static_cast<int>(UnitRounds.size())) return;
    engine::Node* slot = UnitRounds[static_cast<size_t>(NextHeadIndex)];
    HeadAngle = Normalised(HeadAngle + STEP_ANGLE);
    TailAngle = Normalised(AngleOf(slot) + STEP_ANGLE);
    Turn(slot, HeadAngle);
    NextTailIndex = NextHeadIndex;
    NextHeadIndex = (NextHeadIndex + SLOTS - 1) % SLOTS;
}

void RoundSlide::MoveToTail() {
    if (NextTailIndex >= static_cast<int>(UnitRounds.size())) return;
    engine::Node* slot = UnitRounds[static_cast<size_t>(NextTailIndex)];
    HeadAngle = Normalised(AngleOf(slot) - STEP_ANGLE);
    TailAngle = Normalised(TailAngle - STEP_ANGLE);
    Turn(slot, TailAngle);
    NextHeadIndex = NextTailIndex;
    NextTailIndex = (NextTailIndex + 1) % SLOTS;
}

}  // namespace VurHotfixRunTime
