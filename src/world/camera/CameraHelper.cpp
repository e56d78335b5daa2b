#include "world/camera/CameraHelper.h"

#include "engine/RectTransform.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "framework/StartStep.h"
#include "startup/basics/Utility.h"
#include "world/builders/GameDefine.h"

namespace VurHotfixRunTime {

namespace {

const StartStep sUI{StartStage::UIRoot, CameraHelper::InitUICamera};
const StartStep sMain{StartStage::MainCamera, CameraHelper::Init};
const StartStep sHud{StartStage::Hud, CameraHelper::InitHudCamera};

constexpr engine::Vec2 kDesign{1365, 768};  // the screen that the scene's camera was placed for

bool sShowsAllHeight = false;
float sDistanceFactor = 1;  // factor for the camera's distance that is applied now

// Returns the factor for the camera's distance: 1 on a screen with the design's proportions.
float DistanceFactor(engine::Vec2 screen) {
    const float near = kDesign.x / screen.x * screen.y / kDesign.y;
    return sShowsAllHeight ? std::max(near, 1.0f) : near;
}

// Returns how far the camera sinks when it comes nearer, so that the ground stays at the foot of the screen.
float Drop(float distanceFactor) {
    constexpr float kGround = 1.75f;  // how far below the middle of the picture the ground lies
    return kGround * std::max(1 - distanceFactor, 0.0f);
}

// Fits the scene to the screen in every frame: desktop windows change their size.
class FitsScreen final : public engine::Copied<FitsScreen, engine::Behaviour> {
public:
    void Update() override { CameraHelper::Camera3dAdaptive(); }
};

}  // namespace

// Finds the canvas and the camera of the windows, and notes the canvas's size: windows are laid out in its units.
void CameraHelper::InitUICamera(engine::Node* uiRoot) {
    UIRootGo = uiRoot;
    UICanvasRootGo = Utility::GameObj::Find(uiRoot, "CanvasRoot");
    if (UICanvasRootGo && UICanvasRootGo->Rect()) CanvasRootSizeDelta = UICanvasRootGo->Rect()->SizeDelta();
    if (const auto* scaler = UICanvasRootGo ? UICanvasRootGo->Get<engine::CanvasScaler>() : nullptr)
        WindowsFixedHeight = scaler->referenceResolution.y;
    UICamera = Utility::GameObj::Find<engine::Camera>(uiRoot, "UICamera");
}

// Finds the nodes and cameras of the scene below the camera's root, and fits them to the screen.
void CameraHelper::Init(engine::Node* cameraRoot) {
    CameraRootGo = cameraRoot;
    CameraAdaptiveGo = Utility::GameObj::Find(cameraRoot, "CameraAdaptive");
    MainCameraGo = Utility::GameObj::Find(CameraAdaptiveGo, "MainCamera");
    MainCamera = MainCameraGo ? MainCameraGo->Get<engine::Camera>() : nullptr;
    GameDefine::CurrentCamera = MainCamera;
    HighlightCameraGo = Utility::GameObj::Find(cameraRoot, "HighlightCamera");
    HighlightCamera = HighlightCameraGo ? HighlightCameraGo->Get<engine::Camera>() : nullptr;
    MaskGo = Utility::GameObj::Find(cameraRoot, "mask");
    sFitted = {};
    sDistanceFactor = 1;
    Camera3dAdaptive();
    if (cameraRoot) cameraRoot->GetOrAdd<FitsScreen>();
}

void CameraHelper::InitHudCamera(engine::Node* hudRoot) {
    HudRootGo = hudRoot;
    HudInfoCanvasRootGo = Utility::GameObj::Find(hudRoot, "HudInfoCanvasRoot");
    HudPopupCanvasRootGo = Utility::GameObj::Find(hudRoot, "HudPopupCanvasRoot");
    HudCamera = Utility::GameObj::Find<engine::Camera>(hudRoot, "HUDCamera");
    ResetHudCamera();
}

// Moves the camera so that it shows the same width of the scene on each screen.
void CameraHelper::Camera3dAdaptive() {
    const engine::Vec2 screen = engine::Application::ScreenSize();
    if (screen.x <= 0 || screen.y <= 0 || screen == sFitted || !CameraAdaptiveGo) return;
    engine::Vec3 position = CameraAdaptiveGo->LocalPosition();
    sFitted = screen;
    const float before = std::exchange(sDistanceFactor, DistanceFactor(screen));
    position.z *= sDistanceFactor / before;
    position.y += Drop(before) - Drop(sDistanceFactor);
    CameraAdaptiveGo->SetLocalPosition(position);
}

void CameraHelper::ShowAllHeight(bool isShown) {
    sShowsAllHeight = isShown;
    sFitted = {};
    Camera3dAdaptive();
}

void CameraHelper::BlurMainCamera(bool enable) {
    if (MainCamera) MainCamera->blur = enable;
}
void CameraHelper::GrayMainCamera(bool enable) {
    if (MainCamera) MainCamera->grey = enable;
}
void CameraHelper::OldFilmUICamera(bool enable) {
    if (UICamera) UICamera->oldFilm = enable;
}

void CameraHelper::ResetMainCamera() {
    if (CameraAdaptiveGo) CameraAdaptiveGo->SetLocalRotation({});
}

void CameraHelper::ResetHudCamera() {
    if (HudCamera) HudCamera->cullingMask = engine::Layers::Mask({"HUD", "HudPopup"});
}

void CameraHelper::PlaceOver(engine::Node* hud, const engine::Node* anchor) {
    const engine::Camera* scene = GameDefine::CurrentCamera;
    if (!hud || !anchor || !scene) return;
    const engine::Vec2 screen = scene->WorldToScreen(anchor->Position()).Flat();
    if (const auto place = engine::Canvas::ScreenToWorld(hud, screen, HudCamera)) hud->SetPosition(*place);
}

}  // namespace VurHotfixRunTime
