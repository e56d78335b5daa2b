#include "engine/world/Camera.h"

#include <numbers>

#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/draw/View.h"
#include "engine/templates/Template.h"

namespace engine {

namespace {
std::vector<Camera*>& Active() {
    static std::vector<Camera*>& active = *new std::vector<Camera*>;
    return active;
}
}  // namespace

void Camera::OnEnable() { Active().push_back(this); }
void Camera::OnDisable() { std::erase(Active(), this); }

std::vector<Camera*> Camera::All() {
    std::vector<Camera*> sorted = Active();
    std::stable_sort(sorted.begin(), sorted.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    return sorted;
}

Camera* Camera::ForLayer(int layer) {
    Camera* topmost = nullptr;
    for (Camera* camera : Active())
        if (camera->Shows(layer) && (!topmost || camera->depth > topmost->depth)) topmost = camera;
    return topmost;
}

// Returns how the camera sees the world: it looks along its z axis, and its scale changes nothing.
View Camera::GetView() const {
    const Vec2 screen = Screen::size;
    const float half = orthographic ? orthographicSize
                                    : std::tan(std::clamp(fieldOfView, 1.0f, 179.0f) / 360 * std::numbers::pi_v<float>);
    const float pixels = half > 0 ? screen.y / (2 * half) : 0;
    View view;
    view.toPixels = Matrix{{pixels, 0, 0}, {0, pixels, 0}, {0, 0, 1}, {}} *
                    Matrix::From(node()->Position(), node()->Rotation(), Vec3::One()).Inverse();
    view.centre = screen * 0.5f;
    view.perspective = !orthographic;
    return view;
}

Vec3 Camera::WorldToScreen(Vec3 point) const { return GetView().Project(point); }

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    const View view = GetView();
    const float away = view.perspective ? point.z : 1;
    return view.toPixels.Inverse().Point({(point.x - view.centre.x) * away, (point.y - view.centre.y) * away, point.z});
}

Ray Camera::ScreenRay(Vec2 point) const {
    const Vec3 origin = ScreenToWorld({point.x, point.y, 0});
    const Vec3 way = ScreenToWorld({point.x, point.y, 1}) - origin;
    return {origin, way * (1 / std::max(way.Length(), 0.000001f))};
}

static const TemplateReader::Register kCamera("Camera", [](Node& node, auto& fields, auto&) {
    auto* camera = node.Add<Camera>();
    fields.Read("orthographic", camera->orthographic);
    fields.Read("orthographicSize", camera->orthographicSize);
    fields.Read("fieldOfView", camera->fieldOfView);
    fields.Read("depth", camera->depth);
    if (const auto background = fields("background"); !background.empty())
        fields.Read("background", camera->background.emplace());
    if (std::string_view layers = fields("layers"); !layers.empty()) {
        camera->cullingMask = 0;
        for (const std::string_view layer : SplitWords(layers)) camera->cullingMask |= Layers::Mask({layer});
    }
});

}  // namespace engine
