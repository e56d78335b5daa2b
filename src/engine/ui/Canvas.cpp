#include "engine/ui/Canvas.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/draw/View.h"
#include "engine/templates/Template.h"
#include "engine/world/Camera.h"

namespace engine {

bool Canvas::SortsItself() const {
    return overrideSorting || !node()->Parent() || !node()->Parent()->GetAbove<Canvas>();
}

int Canvas::Order() const { return SortsItself() ? sortingOrder : node()->Parent()->GetAbove<Canvas>()->Order(); }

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
    scaler->Apply();
    return canvas;
}

std::optional<Vec3> Canvas::ScreenToWorld(const Node* rect, Vec2 screen, const Camera* camera) {
    if (!camera) camera = CameraOf(rect);
    if (!rect || !camera) return std::nullopt;
    const Ray ray = camera->ScreenRay(screen);
    const auto met = Meet(ray, rect->ToWorld());
    if (!met || (!camera->orthographic && met->distance < 0)) return std::nullopt;
    return ray.origin + ray.direction * met->distance;
}

std::optional<Vec2> Canvas::ScreenToLocal(const Node* rect, Vec2 screen, const Camera* camera) {
    if (!camera) camera = CameraOf(rect);
    if (!rect || !camera) return std::nullopt;
    const auto met = Meet(camera->ScreenRay(screen), rect->ToWorld());
    if (!met || (!camera->orthographic && met->distance < 0)) return std::nullopt;
    return met->place;
}

Vec2 Canvas::WorldToScreen(Vec3 point, int layer) {
    const Camera* camera = Camera::ForLayer(layer);
    return camera ? camera->WorldToScreen(point).Flat() : Vec2{};
}

float CanvasScaler::ScaleFactor() const {
    const Vec2 screen = Screen::size;
    if (referenceResolution.x <= 0 || referenceResolution.y <= 0 || screen.x <= 0 || screen.y <= 0) return 1;
    return std::min(screen.x / referenceResolution.x, screen.y / referenceResolution.y);
}

void CanvasScaler::Apply() {
    if (!node() || !node()->Rect() || (node()->Parent() && node()->Parent()->GetAbove<Canvas>())) return;
    const Vec2 size = Screen::size * (1 / ScaleFactor());
    node()->Rect()->SetSize(size);
    Camera* camera = Canvas::CameraOf(node());
    if (!camera || !camera->orthographic) return;
    camera->orthographicSize = size.y / 2;
    const Vec3 eye = camera->node()->Position(), here = node()->Position();
    const Vec2 centre = (Vec2{0.5f, 0.5f} - node()->Rect()->Pivot()) * size;
    const Vec3 place{eye.x - centre.x, eye.y - centre.y, here.z};
    if ((place - here).Length() > 0.001f) node()->SetPosition(place);
}

// ---- Registration for use in templates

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
});

static const TemplateReader::Register kGroup("CanvasGroup", [](Node& node, auto& fields, auto&) {
    auto* group = node.Add<CanvasGroup>();
    fields.Read("alpha", group->alpha);
    fields.Read("interactable", group->interactable);
    fields.Read("blocksRaycasts", group->blocksRaycasts);
});

static const TemplateReader::Register kMask("RectMask", [](Node& node, auto&, auto&) { node.Add<RectMask>(); });

}  // namespace engine
