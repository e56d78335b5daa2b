#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

// Where a ray meets a node's plane, in the node's own space. Its depth scale may be 0.
std::optional<Vec2> Meet(const Camera::Ray& ray, const Matrix& world) {
    const Vec3 normal = Cross(world.x, world.y);
    const float facing = Dot(normal, ray.direction);
    if (facing == 0) return std::nullopt;
    const Vec3 way = ray.origin + ray.direction * (Dot(normal, world.place - ray.origin) / facing) - world.place;
    const float xx = Dot(world.x, world.x), xy = Dot(world.x, world.y), yy = Dot(world.y, world.y);
    const float area = xx * yy - xy * xy, alongX = Dot(way, world.x), alongY = Dot(way, world.y);
    return Vec2{(alongX * yy - alongY * xy) / area, (alongY * xx - alongX * xy) / area};
}

// Looks for the graphic that is drawn last at one place.
class Search {
public:
    explicit Search(Vec2 screen) {
        const std::vector<Camera*> cameras = Camera::All();
        for (Camera* camera : cameras) mEyes.push_back({camera, camera->ScreenRay(screen)});
    }

    Node* Run() {
        if (mEyes.empty()) return nullptr;
        for (const auto& root : Scene::Roots()) Visit(*root, nullptr);
        return mFound;
    }

private:
    struct Eye {
        Camera* camera;
        Camera::Ray ray;
    };
    using Rank = std::tuple<size_t, int, int>;  // camera, sorting layer, order

    const Eye* EyeOf(Camera* camera) const {
        for (const Eye& eye : mEyes)
            if (eye.camera == camera) return &eye;
        return nullptr;
    }

    static bool Covers(const Node& node, const Eye& eye, Vec2* place = nullptr) {
        const auto met = node.Rect() ? Meet(eye.ray, node.ToWorld()) : std::nullopt;
        if (met && place) *place = *met;
        return met && node.Rect()->LocalRect().Contains(*met);
    }

    void Visit(const Node& node, const Eye* eye) {
        if (!node.ActiveSelf()) return;
        const Graphic* graphic = nullptr;
        bool masked = false;
        for (const auto& component : node.Components()) {
            if (!component->Enabled()) continue;
            const std::type_info& type = typeid(*component);
            if (type == typeid(RectMask)) {
                masked = true;
            } else if (type == typeid(CanvasGroup)) {
                if (!static_cast<const CanvasGroup&>(*component).blocksRaycasts) return;
            } else if (type == typeid(Canvas)) {
                if (!eye) eye = EyeOf(CameraOf(&node));
            } else if (!graphic) {
                graphic = dynamic_cast<const Graphic*>(component.get());
            }
        }
        if (eye && graphic && graphic->raycastTarget) Try(node, *graphic, *eye);
        if (masked && eye && !Covers(node, *eye)) return;
        for (const auto& child : node.Children()) Visit(*child, eye);
    }

    void Try(const Node& node, const Graphic& graphic, const Eye& eye) {
        Vec2 place;
        if (!Covers(node, eye, &place) || !graphic.CatchesAt(place)) return;
        const Rank rank{&eye - mEyes.data(), graphic.SortingLayer(), graphic.SortingOrder()};
        if (mFound && rank < mRank) return;
        mRank = rank;
        mFound = const_cast<Node*>(&node);
    }

    std::vector<Eye> mEyes;  // the topmost last
    Rank mRank;
    Node* mFound = nullptr;
};

}  // namespace

Camera* CameraOf(const Node* node) {
    if (!node) return nullptr;
    Canvas* canvas = node->GetAbove<Canvas>();
    Canvas* root = canvas ? canvas->RootCanvas() : nullptr;
    if (root && root->camera) return root->camera;
    return Camera::ForLayer(root ? root->node()->Layer() : node->Layer());
}

Node* HitTest(Vec2 position) { return Search(position).Run(); }

}  // namespace engine
