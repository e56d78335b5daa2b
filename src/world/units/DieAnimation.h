#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {
class Animator;
}

namespace VurHotfixRunTime {

class UnitAnimationComponent;

// On a unit's root: plays the clips that move the whole figure, "E_Spawn" and "E_Dying". While the dying one plays, the
// skeleton takes the colour that the clip gives the root.
class DieAnimation final : public engine::Copied<DieAnimation, engine::Behaviour> {
public:
    void Init(UnitAnimationComponent* unitAnimationComponent);
    void Play(const std::string& animationName, bool play);
    void LateUpdate() override;

    engine::Color m_Color;  // set by the clip

private:
    void PlayClip(const std::string& animationName);
    UnitAnimationComponent* AnimationComponent = nullptr;
    engine::Ref<engine::Animator> m_Animation;
    bool m_AmPlay = false;
    std::string mWanted;  // the clip to play once it is loaded
};

}  // namespace VurHotfixRunTime
