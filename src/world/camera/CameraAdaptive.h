#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace VurHotfixRunTime {

// On a perspective camera of a scene: moves it closer on screens wider than its design.
class Camera3dAdaptive final : public engine::Copied<Camera3dAdaptive, engine::Behaviour> {
public:
    float DesignWidth = 1024, DesignHeight = 768;
    void Start() override { Update(); }
    void Update() override;

private:
    float Closeness(engine::Vec2 screen) const;
    engine::Vec2 mFitted;  // the screen it stands right for
};

// On an orthographic camera of a scene: shows exactly the design's width or height, in world units.
class CameraAdaptive final : public engine::Copied<CameraAdaptive, engine::Behaviour> {
public:
    enum class EAdaptiveMode { Width, Height };
    EAdaptiveMode adaptiveMode = EAdaptiveMode::Height;
    float designWidth = 9.6f, designHeight = 5.4f;
    void Start() override { Update(); }
    void Update() override;

private:
    engine::Vec2 mFitted;
};

}  // namespace VurHotfixRunTime
