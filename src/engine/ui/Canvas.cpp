#include "engine/ui/Canvas.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/ui/Template.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

// The canvas whose order this one's graphics follow.
const Canvas* Sorting(const Canvas* canvas) {
    while (!canvas->overrideSorting) {
        const Node* above = canvas->node() ? canvas->node()->Parent() : nullptr;
        const Canvas* next = above ? above->GetAbove<Canvas>() : nullptr;
        if (!next) break;
        canvas = next;
    }
    return canvas;
}

}  // namespace

int Canvas::Order() const { return Sorting(this)->sortingOrder; }
int Canvas::Layer() const { return Sorting(this)->sortingLayer; }

Canvas* Canvas::RootCanvas() {
    Canvas* root = this;
    for (const Node* at = node(); at; at = at->Parent())
        if (auto* canvas = at->Get<Canvas>()) root = canvas;
    return root;
}

void Canvas::Rebind(const Twin& twin) {
    if (camera) camera = twin(camera->node())->Get<Camera>();
}

Camera* Canvas::CameraOf(const Node* node) {
    if (!node) return nullptr;
    if (auto* canvas = node->GetAbove<Canvas>())
        if (Camera* camera = canvas->RootCanvas()->camera) return camera;
    return Camera::ForLayer(node->Layer());
}

Canvas* Canvas::CreateScreen(const std::string& name, int layer, Vec2 reference, int depth) {
    Node* eye = Node::Create(name + "Camera");
    auto* camera = eye->Add<Camera>();
    camera->cullingMask = 1u << (layer % 32);
    camera->depth = depth;
    Node* root = Node::Create(name);
    root->SetLayer(layer);
    root->Add<RectTransform>();
    auto* canvas = root->Add<Canvas>();
    canvas->camera = camera;
    auto* scaler = root->Add<CanvasScaler>();
    scaler->referenceResolution = reference;
    const Vec2 screen = Application::ScreenSize();
    scaler->match = screen.x * reference.y > screen.y * reference.x ? 1 : 0;  // the whole reference area is seen
    scaler->Apply();
    return canvas;
}

std::optional<Vec3> Canvas::ScreenToWorld(const Node* rect, Vec2 screen, const Camera* camera) {
    if (!camera) camera = CameraOf(rect);
    if (!rect || !camera) return std::nullopt;
    const Camera::Ray ray = camera->ScreenRay(screen);
    const Matrix& world = rect->ToWorld();
    const Vec3 across = Cross(world.x, world.y);  // the z axis may be scaled to nothing
    const float towards = Dot(ray.direction, across);
    if (std::abs(towards) <= across.Length() * 0.0001f) return std::nullopt;
    const float away = Dot(world.place - ray.origin, across) / towards;
    if (!camera->orthographic && away < 0) return std::nullopt;
    return ray.origin + ray.direction * away;
}

std::optional<Vec2> Canvas::ScreenToLocal(const Node* rect, Vec2 screen, const Camera* camera) {
    const auto point = ScreenToWorld(rect, screen, camera);
    if (!point) return std::nullopt;
    Matrix world = rect->ToWorld();
    world.z = Cross(world.x, world.y);
    return world.Inverse().Point(*point).Flat();
}

Vec2 Canvas::WorldToScreen(Vec3 point, int layer) {
    const Camera* camera = Camera::ForLayer(layer);
    return camera ? camera->WorldToScreen(point).Flat() : Vec2{};
}

float CanvasScaler::ScaleFactor() const {
    const Vec2 screen = Application::ScreenSize();
    if (referenceResolution.x <= 0 || referenceResolution.y <= 0 || screen.x <= 0 || screen.y <= 0) return 1;
    const float wide = std::log2(screen.x / referenceResolution.x), high = std::log2(screen.y / referenceResolution.y);
    return std::exp2(wide + (high - wide) * std::clamp(match, 0.0f, 1.0f));
}

void CanvasScaler::Apply() {
    if (!node() || !node()->Rect() || (node()->Parent() && node()->Parent()->GetAbove<Canvas>())) return;
    const Vec2 size = Application::ScreenSize() * (1 / ScaleFactor());
    node()->Rect()->SetSize(size);
    Camera* camera = Canvas::CameraOf(node());
    if (!camera || !camera->orthographic) return;
    camera->orthographicSize = size.y / 2;
    const Vec3 eye = camera->node()->Position(), here = node()->Position();
    const Vec2 centre = (Vec2{0.5f, 0.5f} - node()->Rect()->Pivot()) * size;
    const Vec3 place{eye.x - centre.x, eye.y - centre.y, here.z};
    if ((place - here).Length() > 0.001f) node()->SetPosition(place);
}

// ---- In templates

static const TemplateReader::Register kCanvas("Canvas", [](Node& node, auto& fields, auto&) {
    auto* canvas = node.Add<Canvas>();
    if (const auto layer = fields("sortingLayer"); !layer.empty()) canvas->sortingLayer = Layers::SortingNumber(layer);
    if (const auto order = fields("order"); !order.empty()) {
        fields.Read("order", canvas->sortingOrder);
        canvas->overrideSorting = true;
    }
    fields.Read("overrideSorting", canvas->overrideSorting);
});

static const TemplateReader::Register kScaler("CanvasScaler", [](Node& node, auto& fields, auto&) {
    auto* scaler = node.Add<CanvasScaler>();
    fields.Read("reference", scaler->referenceResolution);
    fields.Read("match", scaler->match);
});

static const TemplateReader::Register kGroup("CanvasGroup", [](Node& node, auto& fields, auto&) {
    auto* group = node.Add<CanvasGroup>();
    fields.Read("alpha", group->alpha);
    fields.Read("interactable", group->interactable);
    fields.Read("blocksRaycasts", group->blocksRaycasts);
});

static const TemplateReader::Register kMask("RectMask", [](Node& node, auto&, auto&) { node.Add<RectMask>(); });

}  // namespace engine
