#pragma once
#include "engine/Component.h"
#include "engine/Task.h"

namespace engine {
class Animator;
class SpriteRenderer;
}  // namespace engine

namespace VurHotfixRunTime {

class UnitAnimationComponent;

// On a unit's root: plays the clips that move the whole figure, "E_Spawn" and "E_Dying". The dying one tints the
// figure: it colours the node "m_Color", and the skeleton follows that.
class DieAnimation final : public engine::Copied<DieAnimation, engine::Behaviour> {
public:
    void Init(UnitAnimationComponent* unitAnimationComponent);
    void Play(const std::string& animationName, bool play);
    void LateUpdate() override;

private:
    static engine::Task<> PlayClip(engine::Ref<DieAnimation> self, std::string animationName);
    UnitAnimationComponent* AnimationComponent = nullptr;
    engine::Ref<engine::SpriteRenderer> m_Color;
    engine::Ref<engine::Animator> m_Animation;
    bool m_AmPlay = false;
    std::string mWanted;  // a clip that was stopped while it loaded does not begin
};

}  // namespace VurHotfixRunTime
