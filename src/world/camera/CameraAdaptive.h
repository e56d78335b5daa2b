#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Moves a scene's perspective camera closer on screens wider than its design.
class Camera3dAdaptive final : public engine::Copied<Camera3dAdaptive, engine::Behaviour> {
public:
    float DesignWidth = 1024, DesignHeight = 768;
    void Start() override { Update(); }
    void Update() override;

private:
    float DistanceFactor(engine::Vec2 screen) const;
    engine::Vec2 mFitted;  // the screen size that the camera is placed for
};

// Makes a scene's orthographic camera show exactly the design's width or height, in world units.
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
