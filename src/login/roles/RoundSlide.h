#pragma once
#include "engine/Component.h"
#include "engine/Tween.h"

namespace engine {
class Node;
struct PointerEvent;
}  // namespace engine

namespace VurHotfixRunTime {

// A wheel of eight heads that turns under the finger without end: slots that leave the visible arc on one side come in
// again on the other. After a drag it settles on a slot and tells which (CreateRoleEvent::SlecetRoleIndexEvent).
//
//   auto* wheel = Find("Round")->Add<RoundSlide>();
//   wheel->SetUnitRound(Find("Round")->Child(0));      // its children are the slots, each with its head as first child
class RoundSlide final : public engine::Copied<RoundSlide, engine::Behaviour> {
public:
    void SetUnitRound(engine::Node* root);
    // Turns the wheel until this slot stands at the place of the chosen one.
    void Select(int index, float time = 0.3f);

    void OnBeginDrag(engine::PointerEvent& event);
    void OnDrag(engine::PointerEvent& event);
    void OnEndDrag();
    void Update() override;

private:
    void UpdateHeadAngle();
    void GetHeadIndex(int step);
    void MoveToHead();
    void MoveToTail();

    engine::Ref<engine::Node> RoundRoot;
    std::vector<engine::Ref<engine::Node>> UnitRounds, UnitHeads;
    int NextHeadIndex = 6, NextTailIndex = 7;  // the slots to move next to the ring's head, or its tail
    float HeadAngle = 30, TailAngle = 180;     // the angles of the ring's first and last slot
    float DragDistance = 0;                    // the finger's height at the last drag event
    bool UpdateAngle = false;                  // the wheel turns: updates its slots every frame
    int HeadIndex = 7;                         // the slot at the head of the ring
    int AngleIndex = 1;                        // the root's angle in steps of 30 degrees
    engine::Tween mTweener;
};

}  // namespace VurHotfixRunTime
