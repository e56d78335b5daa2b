#include "features/followers/building/RetinueUnlockWnd.h"

#include "engine/Tween.h"
#include "engine/world/Skeleton.h"
#include "features/guide/GuideController.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RetinueUnlockWnd, WindowBase>();
static const SampleWindow<RetinueUnlockWnd> sSample{2003};

void RetinueUnlockWnd::InitData(int unitId) {
    const auto* unit = UnitBaseManager::instance().Find(unitId);
    if (!unit) return Logger::LogErrorFormat("UnitBaseManager is null ID:{0}", unitId);
    if (!std::ranges::count(mUnits, unit)) mUnits.push_back(unit);
}

void RetinueUnlockWnd::AfterInit() {
    mWndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Bg", [this] { OnTouch(); });
}

void RetinueUnlockWnd::AfterShow() {
    if (mUnits.empty()) return Close();
    if (!mFigure) ShowFirst();  // while another new follower is shown, this one waits
}

void RetinueUnlockWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mFigure = nullptr;
    mUnits.clear();
    mGuide = EActionGuideType::None;
}

void RetinueUnlockWnd::OnTouch() {
    if (!CanClose()) return;
    mUnits.pop_front();
    if (!mUnits.empty()) return ShowFirst();
    const EActionGuideType guide = mGuide;
    Close();
    if (Features::IsLocked(ClientBuildingType::Follow, 0)) return;
    JumpWndHelper::JumpWnd(JumpMainWnd::Building, static_cast<int>(ClientBuildingType::Follow));
    if (guide != EActionGuideType::None) Game::Get<GuideController>().CheckAndStartActionGuide(guide);
}

void RetinueUnlockWnd::ShowFirst() {
    constexpr int kAppears = 8;  // id of an effect
    mSeconds = 0;
    SetActive("Hint", false);
    const ::UnitBase& unit = *mUnits.front();
    SetText("NameText", unit.Name);
    ShowOne(Find("TalentType"), unit.followType - 1);
    mWndPlayEffect->PlayEffect(kAppears, Find("EffectRoot"));
    if (mFigure) DestroyUnit(mFigure);
    mFigure = CreateUnit(static_cast<uint32_t>(unit.ID), Find("Scaler"));
}

// Fades the follower in from black.
void RetinueUnlockWnd::OnUnitAnimationLoaded(WindowModel& model) {
    constexpr float kSeconds = 5;
    model.SetVisible(true);
    if (auto* figure = model.Animation()) figure->color = {0, 0, 0, 1};
    engine::ColorTo(model.node(), {1, 1, 1, 1}, kSeconds).SetRealTime();
}

bool RetinueUnlockWnd::CanClose() const {
    constexpr float kLooking = 3;
    return mSeconds >= kLooking;
}

void RetinueUnlockWnd::Update(float deltaTime) {
    mSeconds += deltaTime;
    SetActive("Hint", CanClose());
}

}  // namespace VurHotfixRunTime
