#include "features/followers/building/RetinueUnlockWnd.h"

#include "engine/Tween.h"
#include "engine/world/Skeleton.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<RetinueUnlockWnd, WindowBase>();
static const SampleWindow<RetinueUnlockWnd> sSample{2003};

void RetinueUnlockWnd::InitData(int unitId) {
    mUnitBase = UnitBaseManager::instance().Find(unitId);
    if (!mUnitBase) Logger::LogErrorFormat("UnitBaseManager is null ID:{0}", unitId);
}

void RetinueUnlockWnd::AfterInit() {
    mWndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Bg", [this] {
        if (!CanClose()) return;
        Close();
        JumpWndHelper::JumpWnd(JumpMainWnd::Building, static_cast<int>(ClientBuildingType::Follow));
    });
}

void RetinueUnlockWnd::AfterShow() {
    constexpr int kAppears = 8;  // effect
    mSeconds = 0;
    SetActive("Hint", false);
    SetText("NameText", mUnitBase ? mUnitBase->Name : "");
    ShowOne(Find("TalentType"), mUnitBase ? mUnitBase->followType - 1 : -1);
    if (!mUnitBase) return;
    mWndPlayEffect->PlayEffect(kAppears, Find("EffectRoot"));
    CreateUnit(static_cast<uint32_t>(mUnitBase->ID), Find("Scaler"));
}

// He steps out of the dark.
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
