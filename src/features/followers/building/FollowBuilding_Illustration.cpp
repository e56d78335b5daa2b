#include "features/followers/building/FollowBuilding_Illustration.h"

#include "engine/Tween.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/FollowWnd_Info.h"
#include "features/followers/building/RetinueUnlockWnd.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/items/ItemData.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

static const auto sType = Describe<FollowBuilding_Illustration, WindowBase>();
static const TabPage sPage{"FollowBuilding_Illustration",
                           "Building_FollowBuilding",
                           0,
                           {.mark = MarkTab<Build_Bubble::Follow, Build_Child::Subset_0>}};

void FollowBuilding_Illustration::AfterInit() {
    mSkills.Use(Find("Content", Find("SkillView")), Find("SkillInfo"));
    mWndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Mid", [this] { UnlockRetinue(); });
    RegisterEventClick("HeadIcon", [this] {
        const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
        if (!follower) return;
        auto token = ItemData::Spawn();
        token->Init(follower->RetinueBase->compoundItem.ID, 1);
        TipsHelper::ShowItemTips(Find("HeadIcon"), token, OpenBuildingType::RetinueStar);
    });
}

void FollowBuilding_Illustration::InitSubWindow() { CreateChildWindow<FollowWnd_Info>(Find("Info")); }

void FollowBuilding_Illustration::AfterShow() {
    Listen<ClickRetinueCompoundEvent>(&FollowBuilding_Illustration::OnClickRetinue);
    Listen<RetinueUpdateEvent>(&FollowBuilding_Illustration::OnUpdateInfo);
    Listen<OwnedEvent>(&FollowBuilding_Illustration::RefreshDebris);
    RefreshCurrent(true);
}

void FollowBuilding_Illustration::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    mUnit = nullptr;
}

void FollowBuilding_Illustration::DropUnit() {
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
}

void FollowBuilding_Illustration::RefreshCurrent(bool again) {
    const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
    if (!follower) return;
    auto* info = GetChildWindow<FollowWnd_Info>();
    SetActive("FollowInfo", !follower->UnHave());
    if (!follower->UnHave()) {
        RefreshData(*follower);
        return info->Close();
    }
    DropUnit();
    mWndPlayEffect->ClearAllEffect();
    if (again || !info->IsVisible()) info->Show();
}

void FollowBuilding_Illustration::RefreshData(const RetinueInfo& follower) {
    const auto* skills = UnitSkillBaseManager::instance().Find(follower.rid());
    if (!skills) return Logger::LogErrorFormat("UnitSkillBase is null :{0}", follower.rid());
    const int tokenId = follower.RetinueBase->compoundItem.ID;
    const auto* token = ItemBaseManager::instance().Find(tokenId);
    if (!token) return Logger::LogErrorFormat("tmpItemBase is null :{0}", tokenId);

    if (const ::UnitBase* row = follower.mUnitBase) {
        SetText("FollowName", row->Name);
        SetText("StoryText", row->Intro);
        SetIcon("HeadIcon", EIconType::Unit, row->ChatIcon);
        ShowOne(Find("TalentType"), row->followType - 1);
    }
    if (const auto* frame = CommonHelper::GetItemImageBase(token->quality)) SetPicture("Bg2", "CommonImage", frame->bg);
    DropUnit();
    mUnit = CreateUnit(static_cast<uint32_t>(follower.rid()), Find("Scaler"));
    RefreshSkills(skills->skillGroup.data);
    RefreshDebris();
}

void FollowBuilding_Illustration::RefreshSkills(const std::vector<int>& skills) {
    mSkills.Fill(skills, std::identity(), [this](engine::Node* cell, int id) {
        if (const auto* row = SkillBaseManager::instance().Find(id))
            SetIcon("SkillIcon", EIconType::Skill, row->Icon, cell);
        else
            Logger::LogErrorFormat("SkillBase is null  ID:{0}", id);
        RegisterEventClick(cell, [cell, id] { TipsHelper::ShowSkillTips(cell, id, 1, OpenBuildingType::SKill); });
    });
}

// Shows how many of the follower's tokens the player holds.
void FollowBuilding_Illustration::RefreshDebris() {
    constexpr int kTooFew = 370, kEnough = 371, kReady = 14;  // ids of two texts and an effect
    const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
    if (!follower || follower->UnHave()) return;
    const auto& price = follower->RetinueBase->compoundItem;
    const bool canUnlock = follower->mDebrisMeet();
    SetText("TextNum", CommonHelper::Format(canUnlock ? kEnough : kTooFew, Rules::CountOwned(price.ID), price.Num));
    UIHelper::GreyImage(Find<engine::Image>("Button_Mid"), !canUnlock);
    if (canUnlock)
        mWndPlayEffect->PlayEffect(kReady, Find("EffectRoot"));
    else
        mWndPlayEffect->ClearAllEffect();
}

void FollowBuilding_Illustration::OnUnitAnimationLoaded(WindowModel& model) {
    model.FadeIn();
    engine::ColorTo(model.node(), {0.6f, 0.6f, 0.6f, 1}, 0.5f).SetRealTime();
}

void FollowBuilding_Illustration::UnlockRetinue() {
    constexpr int kLacksMaterial = 273;
    const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
    if (!follower || follower->UnHave()) return;
    if (!follower->mDebrisMeet()) return TipsWnd::ShowText(kLacksMaterial);
    mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueSummon(follower->rid()); });
}

void FollowBuilding_Illustration::OnUpdateInfo(const RetinueUpdateEvent& event) {
    if (!event.Is(Msg::RListType::AddRetinue) || !event.cmd->RetinueData) return;
    const int unitId = static_cast<int>(event.cmd->RetinueData->RetinueId);
    Game::WindowsMgr().ShowWindow<RetinueUnlockWnd>(unitId);
    if (Game::Get<RetinueController>().Accord(unitId)) RefreshCurrent(false);
}

}  // namespace VurHotfixRunTime
