#include "battle/hud/pages/FightMainWnd_RoleInfo.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/hud/pages/FightMainWnd_Skill.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/TopGradeController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/widgets/Show.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_RoleInfo, WindowBase>();

void FightMainWnd_RoleInfo::InitSubWindow() { CreateChildWindow<FightMainWnd_Skill>(Find("SkillChildWnd"))->PreLoad(); }

void FightMainWnd_RoleInfo::AfterShow() {
    Listen<FightingCtrlEvents::NoticeRoleChange>(&FightMainWnd_RoleInfo::Refresh);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainWnd_RoleInfo::Refresh);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FightMainWnd_RoleInfo::Refresh);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&FightMainWnd_RoleInfo::Refresh);
    Listen<UnitEvents::AlterAttribute>(&FightMainWnd_RoleInfo::OnAlterAttribute);
    Listen<FightingEvents::ReleaseSkillCountdownEvent>(&FightMainWnd_RoleInfo::OnCountdown);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStartEvent1>(&FightMainWnd_RoleInfo::ShowSkillsUnlessCamping);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStopEvent>(&FightMainWnd_RoleInfo::ShowSkillsUnlessCamping);
    SetActive("Turn", false);
    Refresh();
    GetChildWindow<FightMainWnd_Skill>()->Show();
    ShowSkillsUnlessCamping();
}

// Hides the fight skills during a camp: the camp skills lie in their place.
void FightMainWnd_RoleInfo::ShowSkillsUnlessCamping() {
    SetActive("SkillChildWnd", !Game::Get<PveCampController>().IsCamping);
}

void FightMainWnd_RoleInfo::Refresh() {
    const auto unit = ActingUnit();
    SetActive("RoleInfo", unit != nullptr);
    if (!unit) return;
    const UnitBase* row = UnitBaseManager::instance().Find(static_cast<int>(unit->UnitId));
    SetText("Text_Name", NameOf(*unit));
    SetIcon("Image_RoleIcon", EIconType::Unit, row ? row->fightIcon : "");
    ShowLevel(*unit);
    SetActive("Inheritor_Bg", unit->NorAttr && unit->NorAttr->TransferCount != 0);
    RefreshExperience(*unit);
    RefreshAttributes();
}

// Shows the unit's level; for the player's own character the current one, which may have risen during the run.
void FightMainWnd_RoleInfo::ShowLevel(const Msg::BattleUnitData& unit) {
    auto* text = Find<engine::Text>("Text_Level");
    if (unit.Uuid == Game::Get<CharacterDataController>().UUID())
        return Game::Get<TopGradeController>().RefreshTextFont(text, true);
    const int topGrade = unit.NorAttr ? static_cast<int>(unit.NorAttr->TopGrade) : 0;
    TopGradeController::RefreshTextFont(text, static_cast<int>(unit.Level), topGrade, true);
}

void FightMainWnd_RoleInfo::RefreshExperience(const Msg::BattleUnitData& unit) {
    engine::Node* bar = Find("Slider_Exp");
    const bool isOwn = unit.Uuid == Game::Get<CharacterDataController>().UUID();
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(static_cast<int>(unit.UnitId));
    const bool isKnown = isOwn || (follower && follower->UnHave());
    SetActive(bar, isKnown);
    if (!isKnown) return;
    auto *fill = Find<engine::Image>("Fill", bar), *beyond = Find<engine::Image>("BeyondLevelFill", bar);
    const auto& grades = Game::Get<TopGradeController>();
    if (isOwn) return SetText("Text_Exp", grades.RefreshFill(fill, beyond));
    const auto* row = RetinueAttributeBaseManager::instance().Find(follower->rid(), follower->LV());
    const float share =
        static_cast<float>(follower->mRetinueData->Exp) / static_cast<float>(std::max(row ? row->Exp : 1, 1));
    SetText("Text_Exp", grades.RefreshFill(fill, beyond, false, std::min(share, 1.0f)));
}

void FightMainWnd_RoleInfo::RefreshAttributes() {
    constexpr uint32_t kHungry = 30;
    const auto unit = ActingUnit();
    if (!unit) return;
    const Msg::UnitAttr now = AttributesOf(*unit);
    const auto show = [this](const char* name, uint32_t value, uint32_t max) {
        const auto* bar = Find(name);
        ShowRatio(bar->Get<engine::Slider>(), std::min(value, max), max, Find<engine::Text>("Text", Find(name)));
    };
    show("Slider_Hp", now.Hp, now.MaxHp);
    show("Slider_Pressure", now.Pressure, now.MaxPressure);
    SetActive("Hunger", mGetsHungry && now.MaxSatiation > 0);
    SetText("Text_Hunger", engine::Format("{0}%", std::lround(100.0 * now.Satiation / std::max(now.MaxSatiation, 1u))));
    SetActive("Warning", now.Satiation <= kHungry);
}

// Lets the unit's frame shine while the player chooses for it.
void FightMainWnd_RoleInfo::OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event) {
    SetActive("Turn", event.CountDownTime > 0);
}

void FightMainWnd_RoleInfo::OnAlterAttribute(const UnitEvents::AlterAttribute& event) {
    if (const auto unit = ActingUnit(); unit && unit->Uuid == event.UUID) RefreshAttributes();
}

}  // namespace VurHotfixRunTime
