#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Shown.h"

namespace engine {

class Camera;
class Node;

// The root of what is laid out on the screen, or a part of it with a drawing order of its own. The root canvas's units
// are those of its scaler; its camera shows exactly its rectangle.
class Canvas final : public Copied<Canvas> {
public:
    bool overrideSorting = false;  // true: uses its own order, even below another canvas
    int sortingLayer = 0, sortingOrder = 0;
    Ref<Camera> camera;  // a root canvas's camera; if none, the camera that draws the node's layer is used

    // Returns the order that the graphics of this canvas are drawn with.
    int Order() const;
    bool SortsItself() const;  // whether the canvas has an order of its own rather than that of the canvas above
    Canvas* RootCanvas();

    // The camera that draws this node: its root canvas's, else the topmost one for its layer.
    static Camera* CameraOf(const Node* node);
    // Makes a canvas with a scaler and a camera of its own for a layer, at the top of the scene.
    static Canvas* CreateScreen(const std::string& name, int layer, Vec2 reference = {1280, 720}, int depth = 0);

    Role DrawingRole() const override { return Role::Canvas; }
    void Rebind(const Twin& twin) override;

    // Find a screen point on the plane of a rectangle: in the world, or in the rectangle's own space.
    static std::optional<Vec3> ScreenToWorld(const Node* rect, Vec2 screen, const Camera* camera = nullptr);
    static std::optional<Vec2> ScreenToLocal(const Node* rect, Vec2 screen, const Camera* camera = nullptr);
    static Vec2 WorldToScreen(Vec3 point, int layer);
};

// Sizes the root canvas to the screen's shape, in units so small that referenceResolution fits on the screen.
class CanvasScaler final : public Copied<CanvasScaler, Behaviour> {
public:
    Vec2 referenceResolution{1280, 720};

    float ScaleFactor() const;  // pixels per unit
    void Apply();
    void OnEnable() override { Apply(); }
    void Update() override { Apply(); }
};

// Cuts everything below the node to its rectangle, both for the eye and for the pointer.
class RectMask final : public Copied<RectMask> {
public:
    Role DrawingRole() const override { return Role::RectMask; }
};

}  // namespace engine
