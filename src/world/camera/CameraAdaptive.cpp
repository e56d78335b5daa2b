#include "world/camera/CameraAdaptive.h"

#include "engine/Node.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "engine/world/Camera.h"

namespace VurHotfixRunTime {

float Camera3dAdaptive::DistanceFactor(engine::Vec2 screen) const {
    const bool isWider = screen.x > 0 && screen.y / screen.x < DesignHeight / DesignWidth;
    return isWider ? DesignWidth / screen.x * screen.y / DesignHeight : 1;
}

void Camera3dAdaptive::Update() {
    const engine::Vec2 screen = engine::Application::ScreenSize();
    if (screen == mFitted) return;
    engine::Vec3 position = node()->LocalPosition();
    position.z *= DistanceFactor(screen) / DistanceFactor(mFitted);
    node()->SetLocalPosition(position);
    mFitted = screen;
}

void CameraAdaptive::Update() {
    const engine::Vec2 screen = engine::Application::ScreenSize();
    auto* camera = node()->Get<engine::Camera>();
    if (!camera || screen == mFitted) return;
    camera->orthographicSize =
        adaptiveMode == EAdaptiveMode::Height ? designHeight * 0.5f : designWidth / (screen.x / screen.y * 2);
    mFitted = screen;
}

// ---- How templates describe the two camera components

static const engine::TemplateReader::Register k3d("Camera3dAdaptive", [](engine::Node& node, auto& fields, auto&) {
    auto* adaptive = node.Add<Camera3dAdaptive>();
    fields.Read("designWidth", adaptive->DesignWidth);
    fields.Read("designHeight", adaptive->DesignHeight);
});

static const engine::TemplateReader::Register kAdaptive("CameraAdaptive", [](engine::Node& node, auto& fields, auto&) {
    auto* adaptive = node.Add<CameraAdaptive>();
    fields.ReadName(
        "mode", adaptive->adaptiveMode,
        {{"width", CameraAdaptive::EAdaptiveMode::Width}, {"height", CameraAdaptive::EAdaptiveMode::Height}});
    fields.Read("designWidth", adaptive->designWidth);
    fields.Read("designHeight", adaptive->designHeight);
});

}  // namespace VurHotfixRunTime
