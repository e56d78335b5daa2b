#include "world/hud/HudFlag.h"

#include "engine/ui/Graphic.h"
#include "startup/basics/Utility.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

void HudFlag::Init(Unit* owner) {
    mOwner = owner;
    Attach();
}

void HudFlag::OnResLoaded() {
    mMarkerImage = Utility::GameObj::Find<engine::Image>(Instance(), MARKER_NODE);
    mHighlightImage = Utility::GameObj::Find<engine::Image>(Instance(), HIGHLIGHT_NODE);
    mOperationImg = Utility::GameObj::Find<engine::Image>(Instance(), OPERATION_NODE);
    Attach();
}

void HudFlag::Attach() {
    if (!Instance()) return;
    Instance()->SetParent(CameraHelper::HudInfoCanvasRootGo, false);
    Instance()->SetLayer(GameLayer::Layer("HUD"), true);
    DisplayHighlight(false);
    DisplayWaiting(false);
    Utility::GameObj::SetActive(mMarkerImage, false);
}

void HudFlag::OnUnspawn() {
    PoAttachGoBase::OnUnspawn();
    mOwner = nullptr;
    mMarkerImage = mHighlightImage = mOperationImg = nullptr;
}

void HudFlag::Update() {
    if (mOwner) CameraHelper::PlaceOver(Instance(), mOwner->HudButtomNode());
}

const char* HudFlag::MarkerSprite(EMarkType type) const {
    static constexpr const char* kPictures[]{"aim_me", "aim_ebemy", "aim_friend"};
    return kPictures[static_cast<int>(type)];
}

const char* BossHudFlag::MarkerSprite(EMarkType type) const {
    static constexpr const char* kPictures[]{"aim_me2", "aim_ebemy2", "aim_friend"};
    return kPictures[static_cast<int>(type)];
}

void HudFlag::DisplayMarker(bool enable, EMarkType type) {
    Utility::GameObj::SetActive(mMarkerImage, enable);
    if (enable && mMarkerImage) mMarkerImage->sprite = AtlasHelper::GetSprite(AtlasHelper::SceneUI, MarkerSprite(type));
}

void HudFlag::DisplayHighlight(bool enable) { Utility::GameObj::SetActive(mHighlightImage, enable); }
void HudFlag::DisplayWaiting(bool enable) { Utility::GameObj::SetActive(mOperationImg, enable); }

}  // namespace VurHotfixRunTime
