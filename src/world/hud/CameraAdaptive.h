#pragma once
#include "engine/Component.h"

namespace VurHotfixRunTime {

// On a perspective camera of a scene: moves it closer on screens wider than its design.
class Camera3dAdaptive final : public engine::Copied<Camera3dAdaptive, engine::Behaviour> {
public:
    float DesignWidth = 1024, DesignHeight = 768;
    void Start() override;
};

// On an orthographic camera of a scene: shows exactly the design's width or height, in world units.
class CameraAdaptive final : public engine::Copied<CameraAdaptive, engine::Behaviour> {
public:
    enum class EAdaptiveMode { Width, Height };
    EAdaptiveMode adaptiveMode = EAdaptiveMode::Height;
    float designWidth = 9.6f, designHeight = 5.4f;
    void Start() override;
};

}  // namespace VurHotfixRunTime
