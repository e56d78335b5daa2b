#include "features/followers/growth/FollowWnd_Attri.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/growth/Growth.h"
#include "features/followers/growth/Tips_FollowResInfo.h"
#include "features/shops/BuyingTipsController.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/people/UnitAttributes.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

using Msg::RListType;

namespace {

const auto sType = Describe<FollowWnd_Attri, WindowBase>();
const TabPage sPage{"FollowWnd_Attri", "FollowWnd_Info", 0};

constexpr int kAboveMaster = 453, kGained = 812, kTopLevel = 817, kIsAtTop = 30025;  // ids of texts

RetinueController& Retinue() { return Game::Get<RetinueController>(); }

// Returns the experience up to the highest level that the follower's limit and the player's level allow.
int64_t ExpToTheTop(const RetinueInfo& follower) {
    const int top =
        std::min<int>(static_cast<int>(follower.mRetinueData->LvLimit), Game::Get<CharacterDataController>().Level());
    int64_t missing = -int64_t{follower.mRetinueData->Exp};
    for (int level = follower.LV(); level < top; ++level)
        if (const auto* row = RetinueAttributeBaseManager::instance().Find(follower.rid(), level)) missing += row->Exp;
    return missing;
}

}  // namespace

void FollowWnd_Attri::AfterInit() {
    mSkills.Use(Find("Content", Find("SkillView")), Find("SkillInfo"));
    mExpItems.Use(Find("ExpItems"), [this] { mFeeding.BeginAnew(); });
    mFeeding.Use(Find("LevelUpBtn"), [this](int portion) { return UseExp(portion); });
    RegisterEventClick("ResInfo", [] {
        const RetinueInfo* follower = Retinue().OwnShownRetinue();
        if (follower && follower->mRetinueData->UnitAttr)
            Game::WindowsMgr().ShowWindow<Tips_FollowResInfo>(follower->mRetinueData->UnitAttr);
    });
}

void FollowWnd_Attri::AfterShow() {
    Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_Attri::RefreshInfo);
    Listen<RetinueEvent::RetinueBreachEvent>(&FollowWnd_Attri::RefreshInfo);
    Listen<RetinueEvent::RetinueUpdateEvent>(&FollowWnd_Attri::OnUpdateInfo);
    mFeeding.Open();
    RefreshInfo();
    mExpItems.Select(0);
}

void FollowWnd_Attri::RefreshInfo() {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    if (!follower) return;
    RefreshAtrri(*follower);
    RefreshSkill(*follower);
    mExpItems.Show(follower->RetinueBase->UseItem.material, &RetinueBase::Materials::ID, &RetinueBase::Materials::Num);
}

void FollowWnd_Attri::RefreshAtrri(const RetinueInfo& follower) {
    SetText("LvlText", follower.LV());
    auto* bar = Find<engine::Slider>("Exp");
    if (const int needed = NeededExp(follower)) {
        ShowRatio(bar, follower.mRetinueData->Exp, needed, Find<engine::Text>("ExpText"));
    } else {
        ShowRatio(bar, 1, 1);
        SetText("ExpText", CommonHelper::GetTranslate(kIsAtTop));
    }
    const auto& attributes = follower.mRetinueData->UnitAttr;
    if (!attributes) return;
    SetText("HealthText", engine::Format("{0}/{1}", attributes->Hp, attributes->MaxHp));
    SetText("PressureText", engine::Format("{0}/100", attributes->Pressure));
    ShowUnitAttributes(Find("Attri"), *attributes);
}

void FollowWnd_Attri::RefreshSkill(const RetinueInfo& follower) {
    mSkills.Fill(SkillsOf(follower), &Msg::SkillData::SkillId, [this](engine::Node* cell, const Msg::SkillData& skill) {
        if (const auto* row = SkillBaseManager::instance().Find(skill.SkillId))
            SetIcon("SkillIcon", EIconType::Skill, row->Icon, cell);
        RegisterEventClick(cell, [cell, id = skill.SkillId, level = skill.Level] {
            TipsHelper::ShowSkillTips(cell, id, level, OpenBuildingType::FightMainSKill);
        });
    });
}

// ---- Reading books

// Lets the follower read books of the chosen kind, or of the next kind if those are used up; returns how many.
int FollowWnd_Attri::UseExp(int portion) {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    const ExpItem* book = mExpItems.Selected();
    const auto refuse = [](int text) {
        TipsWnd::ShowText(text);
        return 0;
    };
    if (!follower || !book) return 0;
    if (!NeededExp(*follower)) return refuse(kTopLevel);
    if (follower->LV() >= Game::Get<CharacterDataController>().Level()) return refuse(kAboveMaster);
    if (book->Num < 1) {
        const int next = mExpItems.SelectedIndex() + 1;
        book = mExpItems.Get(next);
        if (!book || book->Num < 1) {
            OfferBooks(*follower);
            return 0;
        }
        mExpItems.Select(next);
        portion = 1;
    }
    const int64_t useful = (ExpToTheTop(*follower) + book->ExpNum - 1) / std::max<int64_t>(book->ExpNum, 1);
    const int count = static_cast<int>(std::min<int64_t>({portion, book->Num, std::max<int64_t>(useful, 1)}));
    mReader = follower->RId();
    mExp = book->ExpNum;
    return Retinue().ReqRetinueLvUp(mReader, book->mItemBase->itemId, count) ? count : 0;
}

// Offers to use as many of the best books as the next level needs, and to buy missing ones.
void FollowWnd_Attri::OfferBooks(const RetinueInfo& follower) {
    const auto& books = follower.RetinueBase->UseItem.material;
    if (books.empty() || books.back().Num < 1) return;
    const int missing = NeededExp(follower) - static_cast<int>(follower.mRetinueData->Exp);
    const int count = std::max((missing + books.back().Num - 1) / books.back().Num, 1);
    Game::Get<BuyingTipsController>().UseItems(
        books.back().ID, count,
        [rid = follower.RId(), id = books.back().ID, count] { Retinue().ReqRetinueLvUp(rid, id, count); });
}

void FollowWnd_Attri::OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event) {
    if (event.Is(RListType::UpdateLv, mReader))
        if (const int eaten = mFeeding.TakeEaten()) TipsWnd::ShowText(kGained, mExp * eaten);
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    if (!follower) return;
    const auto is = [&](RListType kind) { return event.Is(kind, follower->RId()); };
    const bool hasChanged = is(RListType::UpdateLv) || is(RListType::UpdateAttr) || is(RListType::UpdateStar) ||
                            event.Is(RListType::UpdateRetinueData);
    if (!hasChanged) return;
    RefreshAtrri(*follower);
    RefreshSkill(*follower);
}

}  // namespace VurHotfixRunTime
