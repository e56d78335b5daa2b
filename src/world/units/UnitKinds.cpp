#include "world/units/UnitKinds.h"

#include "engine/world/Animator.h"
#include "engine/world/SpriteRenderer.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

// Sets sCurrent first: the name plate, which is made next, shows the player's own name in another colour.
void LocalPlayer::InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) {
    sCurrent = this;
    Player::InnerInit(unitID, uuid, isUiUnit);
    AddComponent<UnitMoveCtrlComponent>(this);
}

void LocalPlayer::Dispose() {
    if (sCurrent == this) sCurrent = nullptr;
    Player::Dispose();
}

// ---- Corpse

void Corpse::InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) {
    Unit::InnerInit(unitID, uuid, isUiUnit);
    if (const engine::Node* animation = AnimationNode()) {
        mAnimation = animation->Get<engine::Animator>();
        if (const engine::Node* picture = animation->Child(0)) mIdleSpr = picture->Get<engine::SpriteRenderer>();
    }
    SetOrder(Order());
    AddHudInfoComponent(EHudInfoType::Monster);
}

void Corpse::SetOrder(int order) {
    Unit::SetOrder(order);
    if (mIdleSpr) mIdleSpr->sortingOrder = order;
}

void Corpse::SetColor(engine::Color color) {
    Unit::SetColor(color);
    if (mIdleSpr) mIdleSpr->color = color;
}

void Corpse::PlayAnimation(const std::string& animationName, bool isAction, float timeScale) {
    Unit::PlayAnimation(animationName, isAction, timeScale);
    if (!isAction && mAnimation) mAnimation->Play(animationName);
}

}  // namespace VurHotfixRunTime
