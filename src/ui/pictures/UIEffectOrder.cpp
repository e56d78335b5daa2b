#include "ui/pictures/UIEffectOrder.h"

#include "engine/world/Animator.h"
#include "engine/world/Particles.h"

namespace VurHotfixRunTime {

void UIEffectOrder::Order(int order) {
    const int change = order - std::exchange(mAddOrder, order);
    if (change == 0) return;
    for (auto* particles : node()->GetAllBelow<engine::Particles>()) particles->sortingOrder += change;
}

void UIEffectOrder::CutByMasks(bool cut) {
    for (auto* particles : node()->GetAllBelow<engine::Particles>()) particles->cutByMasks = cut;
}

void UIEffectOrder::Restart() {
    for (auto* particles : node()->GetAllBelow<engine::Particles>()) particles->Play();
    for (auto* animator : node()->GetAllBelow<engine::Animator>()) {
        if (!animator->Clip("enter") || !animator->Play("enter")) animator->Play(animator->startClip);
        animator->Advance(0);
    }
}

void UIEffectOrder::Stop() {
    for (auto* particles : node()->GetAllBelow<engine::Particles>()) particles->Stop();
    for (auto* animator : node()->GetAllBelow<engine::Animator>()) animator->Stop();
}

}  // namespace VurHotfixRunTime
