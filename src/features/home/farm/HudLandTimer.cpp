#include "features/home/farm/HudLandTimer.h"

#include "clock/HeartBeatController.h"
#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "engine/world/SpriteRenderer.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "protocol/Manor.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Home.h"
#include "ui/pictures/AtlasHelper.h"
#include "ui/shared/CommonHelper.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kAtlas = "FarmAltas";

ManorController& Manor() { return Game::Get<ManorController>(); }

void SetActive(engine::Node* below, const char* name, bool active) {
    if (engine::Node* node = below ? below->Find(name) : nullptr) node->SetActive(active);
}

int64_t Left(const Msg::FarmLandInfo& land) { return land.HarvestTime - HeartBeatController::MSecond(); }

}  // namespace

void HudLandTimer::OnResLoaded() {
    if (!Instance()) return;
    Instance()->SetParent(CameraHelper::HudInfoCanvasRootGo, false);
    Instance()->SetLayer(GameLayer::Layer("HUD"), true);
}

void HudLandTimer::OnUnspawn() {
    PoAttachGoBase::OnUnspawn();
    mLand = nullptr;
    mLandInfo = nullptr;
}

void HudLandTimer::InitInfo(engine::Node* plot, int index) {
    mLand = plot;
    mLandeIndex = index;
}

void HudLandTimer::Show() {
    mLandInfo = nullptr;
    Refresh();
}

void HudLandTimer::Refresh() {
    constexpr int64_t kSooner = 2000;  // milliseconds: only watering makes a crop ripe so much earlier
    const auto before = std::exchange(mLandInfo, Manor().Land(mLandeIndex));
    const bool wasRipe = before && mCropStage == CropStage::Mature;
    mCropBase = mLandInfo ? CropBaseManager::instance().Find(mLandInfo->ItemId) : nullptr;
    mCropStage = Stage();
    const bool isKnown = mCropBase != nullptr;
    ShowPicture("Lv1Icon", isKnown && mCropStage == CropStage::Seed, isKnown ? mCropBase->seedImage : "");
    ShowPicture("Lv2Icon", isKnown && mCropStage == CropStage::GrowUp, isKnown ? mCropBase->growImage : "");
    ShowPicture("Lv3Icon", isKnown && mCropStage == CropStage::Mature, isKnown ? mCropBase->rewardImage : "");
    ShowPicture("Harvest", false, isKnown ? mCropBase->cropIcon : "");
    SetActive(mLand, "UnOpen", mLandeIndex >= Manor().mCurrentFarmInfo().FarmLandNum);
    ShowTime();
    OperState();
    if (before && mLandInfo && before->HarvestTime - mLandInfo->HarvestTime > kSooner)
        Play(Watering, "Effect_Watering");
    const bool isStolen = before && before->CanStole && mLandInfo && !mLandInfo->CanStole;
    if (wasRipe && (!mLandInfo || isStolen)) Play(Gain, "Effect_Gain");
}

void HudLandTimer::ShowPicture(const char* node, bool shown, const std::string& picture) {
    auto* renderer = mLand ? mLand->Find<engine::SpriteRenderer>(node) : nullptr;
    if (!renderer) return;
    if (!picture.empty()) renderer->sprite = AtlasHelper::GetSprite(kAtlas, picture);
    renderer->node()->SetActive(shown);
}

// Shows buttons for what the player may do with the plot. A growing crop without a button shows its picture.
void HudLandTimer::OperState() {
    const bool isRipe = mLandInfo && mCropStage == CropStage::Mature;
    bool canTake = isRipe;
    mWaterVisible = false;
    if (!Manor().IsInOwnFarm() && mLandInfo) {
        canTake = isRipe && mLandInfo->CanStole && Manor().StoleNum() < ManorController::kDailyLimit;
        mWaterVisible = !isRipe && mLandInfo->CanWater && Manor().WaterNum() < ManorController::kDailyLimit;
    }
    mDeltaTime = 0;
    if (mLand) ShowWaterButton(true);
    SetActive(mLand, "GainBtn", canTake);
    SetActive(mLand, "WaterBtn", mWaterVisible);
    SetActive(mLand, "Harvest", mCropBase && !isRipe && !mWaterVisible);
}

// ---- How far the crop has grown

HudLandTimer::CropStage HudLandTimer::Stage() const {
    if (!mLandInfo || !mCropBase) return CropStage::Seed;
    if (Left(*mLandInfo) < 1) return CropStage::Mature;
    const float grown = Grown();
    const bool isGrowing = grown > mCropBase->ImageTime.seed && grown < static_cast<float>(mCropBase->ImageTime.grow);
    return isGrowing ? CropStage::GrowUp : CropStage::Seed;
}

float HudLandTimer::Grown() const {
    const auto whole = static_cast<float>(mCropBase->finishTime);
    if (whole <= 0) return 0;
    return std::clamp((whole - static_cast<float>(Left(*mLandInfo)) / 1000) / whole, 0.f, 1.f);
}

std::string HudLandTimer::ResidueTime() const {
    constexpr int kMinutes = 31048, kHours = 31050, kSeconds = 31051, kSoon = 31052;
    const int64_t left = Left(*mLandInfo) / 1000, minutes = left / 60 % 60;
    if (left >= 3600) {
        const std::string twoDigits = (minutes < 10 ? "0" : "") + std::to_string(minutes);
        return CommonHelper::Format(kHours, left / 3600) + CommonHelper::Format(kMinutes, twoDigits);
    }
    if (left <= 60) return CommonHelper::GetTranslate(kSoon);
    return CommonHelper::Format(kMinutes, minutes) + CommonHelper::Format(kSeconds, left % 60);
}

void HudLandTimer::ShowTime() {
    if (mLand) CameraHelper::PlaceOver(Instance(), mLand->Find("buttom"));
    const bool isGrowing = mCropBase && mCropStage != CropStage::Mature;
    SetActive(Instance(), "Time", isGrowing);
    if (!isGrowing || !Instance()) return;
    if (auto* text = Instance()->Find<engine::Text>("TimeText")) text->SetText(ResidueTime());
    if (auto* bar = Instance()->Find<engine::Slider>("SkillExp")) bar->SetValue(Grown());
}

void HudLandTimer::Update(float seconds) {
    constexpr float kTurn = 5;  // seconds until the watering button and the crop's picture take turns
    if (mCropBase && Stage() != mCropStage) return Refresh();
    ShowTime();
    mDeltaTime += seconds;
    if (!mWaterVisible || mDeltaTime < kTurn) return;
    mDeltaTime = 0;
    ShowWaterButton(!mAlternate);
}

// Shows the watering button or the crop's picture. A hidden button can still be pressed.
void HudLandTimer::ShowWaterButton(bool isButton) {
    mAlternate = isButton;
    if (auto* button = mLand->Find<engine::SpriteRenderer>("WaterBtn")) button->SetEnabled(isButton);
    SetActive(mLand, "Harvest", !isButton);
}

void HudLandTimer::Play(Effect effect, const char* place) const {
    if (engine::Node* parent = Instance() ? Instance()->Find(place) : nullptr)
        Game::EventMgr().Fire(ManorEvent::LandEffectEvent{effect, parent});
}

}  // namespace VurHotfixRunTime
