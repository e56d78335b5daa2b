#include "features/followers/building/FollowWnd_WeaponForge.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/lists/AttributeRows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

namespace {

const auto sType = Describe<FollowWnd_WeaponForge, WindowBase>();
const TabPage sPage{"FollowWnd_WeaponForge",
                    "Building_FollowBuilding",
                    Building_FollowBuilding::Weapon,
                    {.mark = MarkTab<Build_Bubble::Follow, Build_Child::Subset_2>}};

const RetinueWeaponUpgradeBase* RowOf(const Msg::RetinueWeapon& weapon, int steps = 0) {
    return RetinueWeaponUpgradeBaseManager::instance().Find(static_cast<int>(weapon.RetinueId),
                                                            static_cast<int>(weapon.Level) + steps);
}

std::vector<std::pair<int, int64_t>> Attributes(const RetinueWeaponUpgradeBase* row) {
    std::vector<std::pair<int, int64_t>> attributes;
    if (!row) return attributes;
    for (const auto& one : row->basisAttribute.attributes) attributes.emplace_back(one.AttriType, one.Number);
    return attributes;
}

struct ExtraLine {
    std::string name, value;
};
// Returns a line for each rolled attribute. Least and greatest attack share a line, and either may be missing.
std::vector<ExtraLine> ExtraLines(const Msg::RetinueWeapon& weapon) {
    constexpr int kMinAttack = 2, kMaxAttack = 3;
    std::vector<ExtraLine> lines;
    std::string least, greatest;
    std::optional<size_t> attack;
    for (const auto& one : weapon.ExtraAttr) {
        const AttributeRow row = AttributeRow::Of(one->Id, one->Value);
        if (one->Id != kMinAttack && one->Id != kMaxAttack) {
            lines.push_back({row.Name(), row.Value()});
            continue;
        }
        (one->Id == kMinAttack ? least : greatest) = row.Value();
        if (!attack) {
            attack = lines.size();
            lines.push_back({row.Name(), ""});
        }
        lines[*attack].value = least + "-" + greatest;
    }
    return lines;
}

}  // namespace

void FollowWnd_WeaponForge::AfterInit() {
    mBaseAttris.Use(Find("BaseAttri"));
    mExtraAttris.Use(Find("ExtraAttri"));
    mCost.Use(Find("Cost", Find("UseItem")));
    mResetCost.Use(Find("Cost", Find("UseItem2")));
    RegisterEventClick(Find("Button", Find("UseItem")), [this] { OnClick(); });
    RegisterEventClick(Find("Button", Find("UseItem2")), [this] { OnClick2(); });
}

void FollowWnd_WeaponForge::AfterShow() {
    Listen<ClickRetinueCompoundEvent>(&FollowWnd_WeaponForge::RefreshWeapon);
    Listen<RetinueWeaponLvUpEvent>(&FollowWnd_WeaponForge::OnWeaponLvUp);
    Listen<RetinueWeaponResetAttrEvent>(&FollowWnd_WeaponForge::OnWeaponReset);
    RefreshWeapon();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::FollowWeapon);
}

const RetinueInfo* FollowWnd_WeaponForge::Follower() {
    const RetinueInfo* follower = Game::Get<RetinueController>().OwnShownRetinue();
    return follower && follower->mRetinueData->Weapon ? follower : nullptr;
}

void FollowWnd_WeaponForge::RefreshWeapon() {
    constexpr int kRaise = 663, kBreak = 664;  // ids of texts
    const RetinueInfo* follower = Follower();
    const auto* row = follower ? RowOf(*follower->mRetinueData->Weapon) : nullptr;
    SetActive("Weapon", row != nullptr);
    SetActive("Details", row != nullptr);
    if (!follower) return;
    const Msg::RetinueWeapon& weapon = *follower->mRetinueData->Weapon;
    if (!row)
        return Logger::LogErrorFormat("can not find RetinueWeaponUpgradeBaseManager key1:{0} key2:{1}", follower->rid(),
                                      weapon.Level);
    const std::string name = row->Lv ? engine::Format("Lv.{0} {1}", row->Lv, row->name) : row->name;
    SetText("NameText", engine::Format(row->color, name));
    SetIcon("Icon", EIconType::Item, row->icon);
    ShowAttributes(weapon);
    SetActive("Tips", row->isBreak == 1);

    const bool isFull = !RowOf(weapon, 1);
    SetActive("UseItem", !isFull);
    SetActive("Full", isFull);
    mCost.Show(row->item1.ItemId, row->item1.Num);
    SetText("Text", CommonHelper::GetTranslate(row->isBreak ? kBreak : kRaise), Find("Button", Find("UseItem")));
    SetActive("UseItem2", !weapon.ExtraAttr.empty());
    mResetCost.Show(row->item2.ItemId, row->item2.Num);
}

void FollowWnd_WeaponForge::ShowAttributes(const Msg::RetinueWeapon& weapon) {
    const auto show = [this](engine::Node* line, const AttributeRow& one) {
        SetText("Name", one.Name(), line);
        SetText("Now", one.Value(), line);
        SetText("Next", one.Next(), line);
        SetActive("Arrow", !one.Next().empty(), line);
    };
    mBaseAttris.Fill(AttributeRows(Attributes(RowOf(weapon)), Attributes(RowOf(weapon, 1))), show);
    mExtraAttris.Fill(ExtraLines(weapon), [this](engine::Node* line, const ExtraLine& one) {
        SetText("Name", one.name, line);
        SetText("Now", one.value, line);
        SetText("Next", "", line);
        SetActive("Arrow", false, line);
    });
    SetActive("NoExtra", weapon.ExtraAttr.empty());
}

// ---- The buttons. A player who lacks material can buy it; the request is then sent.

void FollowWnd_WeaponForge::OnClick() {
    constexpr int kLevelTooLow = 680;
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    const Msg::RetinueWeapon& weapon = *follower->mRetinueData->Weapon;
    const auto *row = RowOf(weapon), *next = RowOf(weapon, 1);
    if (!row || !next) return;
    if (follower->LV() < next->levelLimt) return TipsWnd::ShowText(kLevelTooLow);
    WithEnough(row->item1.ItemId, row->item1.Num, [this, rid = follower->RId()] {
        mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueWeaponLvUp(rid); });
    });
}

void FollowWnd_WeaponForge::OnClick2() {
    const RetinueInfo* follower = Follower();
    const auto* row = follower ? RowOf(*follower->mRetinueData->Weapon) : nullptr;
    if (!row) return;
    WithEnough(row->item2.ItemId, row->item2.Num, [this, rid = follower->RId()] {
        mWait.Press([&] { Game::Get<RetinueController>().ReqRetinueWeaponResetAtt(rid); });
    });
}

// ---- The answers. The controller has already stored the weapon that an answer brings.

void FollowWnd_WeaponForge::OnWeaponLvUp(const RetinueWeaponLvUpEvent& event) {
    constexpr int kRisen = 665, kBroken = 666;  // ids of texts
    mWait.Free();
    if (event.cmd->RetCode || !event.cmd->Weapon) return;
    const auto* former = RowOf(*event.cmd->Weapon, -1);
    TipsWnd::ShowText(former && former->isBreak == 1 ? kBroken : kRisen);
    RefreshWeapon();
}

void FollowWnd_WeaponForge::OnWeaponReset(const RetinueWeaponResetAttrEvent& event) {
    constexpr int kRolled = 668;
    mWait.Free();
    if (event.cmd->RetCode) return;
    TipsWnd::ShowText(kRolled);
    RefreshWeapon();
}

}  // namespace VurHotfixRunTime
