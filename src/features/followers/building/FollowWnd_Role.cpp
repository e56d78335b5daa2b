#include "features/followers/building/FollowWnd_Role.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/FollowerBreakTips.h"
#include "features/followers/growth/FollowExpWnd.h"
#include "protocol/Retinue.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;
using Msg::RListType;

static const auto sType = Describe<FollowWnd_Role, WindowBase>();

void FollowWnd_Role::AfterInit() {
    mEquips.Use(Find("Worn"), this);
    WndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Weapon", [] { Game::EventMgr().Fire(RetinueWeaponEvent{}); });
    RegisterEventClick("FeelLevel", [] { Game::WindowsMgr().ShowWindow<FollowExpWnd>(Follower()); });
    RegisterEventClick("Button_Clothing", [this] { OnClothing(); });
    RegisterEventClick("Button_FollowerBreak", [] {
        if (const RetinueInfo* follower = Follower()) Game::WindowsMgr().ShowWindow<FollowerBreakTips>(follower->RId());
    });
}

void FollowWnd_Role::AfterShow() {
    Listen<ClickRetinueCompoundEvent>(&FollowWnd_Role::RefreshUnit);
    Listen<RetinueUpdateEvent>(&FollowWnd_Role::OnUpdateInfo);
    Listen<RetinueWeaponLvUpEvent>(&FollowWnd_Role::EquipInfo);
    RefreshUnit();
}

void FollowWnd_Role::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
    mEquips.Clear();
}

const RetinueInfo* FollowWnd_Role::Follower() { return Game::Get<RetinueController>().OwnShownRetinue(); }

void FollowWnd_Role::RefreshUnit() {
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
    mUnit = CreateUnit(static_cast<uint32_t>(follower->rid()), Find("Scaler"), follower->mRetinueData->SkinId);
    RefreshInfo();
    EquipInfo();
}

void FollowWnd_Role::RefreshInfo() {
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    const ::UnitBase* row = follower->mUnitBase;
    SetText("NameText", row ? row->Name : "");
    SetText("FeelLevelText", engine::Format("Lv{0}", follower->LV()));
    SetText("FightText", follower->FightVal());
    ShowStars(Find("StarPart"), follower->Star());
    ShowOne(Find("TalentType"), row ? row->followType - 1 : -1);
    SetActive("Button_FollowerBreak", Game::Get<CharacterDataController>().IsTransfer());
}

void FollowWnd_Role::EquipInfo() {
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    mEquips.Show(follower->RId());
    ShowWeapon(*follower);
}

void FollowWnd_Role::ShowWeapon(const RetinueInfo& follower) {
    const auto& weapon = follower.mRetinueData->Weapon;
    const int level = weapon ? static_cast<int>(weapon->Level) : 0;
    const auto* row = weapon ? RetinueWeaponUpgradeBaseManager::instance().Find(follower.rid(), level) : nullptr;
    engine::Node* cell = Find("Weapon");
    SetActive(cell, row != nullptr);
    if (!row) return;
    SetPicture("BG", "CommonImage", row->bg, cell);
    SetIcon("Image_Icon", EIconType::Item, row->smallIcon, cell);
    SetText("LevelText", engine::Format("+{0}", level), cell);
}

void FollowWnd_Role::OnUpdateInfo(const RetinueUpdateEvent& event) {
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    const auto is = [&](RListType kind) { return event.Is(kind, follower->RId()); };
    constexpr int kLevelUp = 2;  // id of an effect
    if (is(RListType::UpdateLv)) WndPlayEffect->PlayEffect(kLevelUp, Find("EffectRoot"));
    if (is(RListType::UpdateLv) || is(RListType::UpdateAttr) || is(RListType::UpdateStar)) RefreshInfo();
    if (is(RListType::UpdateEquip)) EquipInfo();
    if (is(RListType::UpdateSkin) || event.Is(RListType::UpdateRetinueData)) RefreshUnit();
}

// Opens the bags' page with the follower's clothes.
void FollowWnd_Role::OnClothing() {
    constexpr int kClothing = 4;  // PackWnd's tab of clothes
    if (const RetinueInfo* follower = Follower())
        JumpWndHelper::JumpWnd(JumpMainWnd::Bag, kClothing, follower->rid(),
                               Game::WindowsMgr().FindWindowByName("BuildingWnd"));
}

}  // namespace VurHotfixRunTime
