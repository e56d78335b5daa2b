#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/draw/View.h"

namespace engine {

// Shows the nodes of its layers. Cameras draw over each other by depth.
class Camera final : public Copied<Camera> {
public:
    bool orthographic = true;
    float orthographicSize = 3.6f;  // half the height that the camera shows, in world units
    float fieldOfView = 60;         // degrees, of a perspective camera
    uint32_t cullingMask = ~0u;     // the layers that the camera shows: bit n for layer n
    int depth = 0;
    std::optional<Color> background;  // the picture is first cleared to this colour
    bool blur = false, grey = false, oldFilm = false;

    // Returns the topmost active camera that shows this layer.
    static Camera* ForLayer(int layer);
    static std::vector<Camera*> All();  // returns the active cameras by depth

    void OnEnable() override;
    void OnDisable() override;

    bool Shows(int layer) const { return cullingMask >> (layer % 32) & 1; }
    View GetView() const;
    // Screen places are pixels from the lower left corner; z is the distance from the camera.
    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Ray ScreenRay(Vec2 point) const;
};

}  // namespace engine
