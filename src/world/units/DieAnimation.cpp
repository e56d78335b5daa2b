#include "world/units/DieAnimation.h"

#include "engine/Node.h"
#include "engine/world/Animator.h"
#include "engine/world/SpriteRenderer.h"
#include "framework/Game.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitAnimationController.h"

namespace VurHotfixRunTime {

namespace {
constexpr const char* kDying = "E_Dying";
}

void DieAnimation::Init(UnitAnimationComponent* unitAnimationComponent) {
    AnimationComponent = unitAnimationComponent;
    m_Animation = node()->GetOrAdd<engine::Animator>();
    m_Color = engine::Node::Create("m_Color", node())->Add<engine::SpriteRenderer>();
    m_AmPlay = false;
}

void DieAnimation::Play(const std::string& animationName, bool play) {
    if (animationName == kDying) {
        m_AmPlay = play;
        if (!play && AnimationComponent) AnimationComponent->SetColor({});
    }
    mWanted = play ? animationName : "";
    if (play)
        PlayClip(this, animationName).Forget();
    else if (m_Animation)
        m_Animation->Stop();
}

void DieAnimation::LateUpdate() {
    if (m_AmPlay && AnimationComponent && m_Color) AnimationComponent->SetColor(m_Color->color);
}

engine::Task<> DieAnimation::PlayClip(engine::Ref<DieAnimation> self, std::string animationName) {
    if (!self->m_Animation->Clip(animationName)) {
        const auto clip = co_await Game::Get<UnitAnimationController>().GetAnimationClipData(animationName);
        if (!self || self->mWanted != animationName) co_return;
        self->m_Animation->AddClip(clip);
    }
    self->m_Animation->Play(animationName);
}

}  // namespace VurHotfixRunTime
