#pragma once
#include "engine/Component.h"
#include "engine/Task.h"

namespace engine {
class Animator;
class SpriteRenderer;
}  // namespace engine

namespace VurHotfixRunTime {

class UnitAnimationComponent;

// Plays the clips that move a unit's whole figure, "E_Spawn" and "E_Dying". The dying clip colours the node "m_Color",
// and the skeleton takes over that colour.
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
    std::string mWanted;  // the clip to play; a clip that is stopped while it loads doesn't begin
};

}  // namespace VurHotfixRunTime
