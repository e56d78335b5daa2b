#pragma once
#include "engine/Node.h"
#include "engine/world/Camera.h"

namespace VurHotfixRunTime {

// Keeps the game's three cameras with their nodes: for the scene, for the windows, and for name plates and popups. They
// are set up while the game starts.
class CameraHelper {
public:
    static void InitUICamera(engine::Node* uiRoot);
    static void Init(engine::Node* cameraRoot);
    static void InitHudCamera(engine::Node* hudRoot);

    // ---- The scene's camera
    static inline engine::Ref<engine::Node> CameraRootGo;      // moves along the map
    static inline engine::Ref<engine::Node> CameraAdaptiveGo;  // moved to fit the screen, turned by close views
    static inline engine::Ref<engine::Node> MainCameraGo, HighlightCameraGo, MaskGo;
    static inline engine::Ref<engine::Camera> MainCamera, HighlightCamera;
    static void BlurMainCamera(bool enable);
    static void GrayMainCamera(bool enable);
    static void ResetMainCamera();

    // ---- The windows' camera
    static inline engine::Ref<engine::Node> UIRootGo, UICanvasRootGo;
    static inline engine::Ref<engine::Camera> UICamera;
    static inline engine::Vec2 CanvasRootSizeDelta;
    static inline float WindowsFixedHeight = 0;
    static void OldFilmUICamera(bool enable);

    // ---- The camera for name plates and popups
    static inline engine::Ref<engine::Node> HudRootGo, HudInfoCanvasRootGo, HudPopupCanvasRootGo;
    static inline engine::Ref<engine::Camera> HudCamera;
    static void ResetHudCamera();  // shows name plates and popups again
    // Puts a plate or popup where the scene shows this node of a unit.
    static void PlaceOver(engine::Node* hud, const engine::Node* anchor);

    // Fits the scene to the screen when its size has changed.
    static void Camera3dAdaptive();
    // Lets wide screens show more of the scene's width, not less of its height; the scene must be drawn wide enough.
    static void ShowAllHeight(bool isShown);

private:
    static inline engine::Vec2 sFitted;  // the screen size that the scene's camera is placed for
};

}  // namespace VurHotfixRunTime
