#include "battle/hud/pages/FightMainWnd_Skill.h"

#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/hud/pages/SkillAims.h"
#include "battle/hud/tips/FightActionTipsWnd.h"
#include "battle/hud/tips/FightTips.h"
#include "battle/hud/tips/Tips_FightSkillWnd2.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/ui/Canvas.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/Show.h"
#include "ui/widgets/UIHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_Skill, WindowBase>();

namespace {

constexpr int kChooseSkill = 675, kChooseTarget = 676, kUsedUp = 351, kNobodyNear = 345, kResting = 31095;  // text ids
constexpr int kReadyEffect = 15, kChosenEffect = 16;  // rows of UIEffectBase

const FightState* Fight() { return Game::Get<FightingController>().Fight(); }
const FightMode& Mode() { return FightMode::Of(ProcedureHelper::Present()); }

}  // namespace

void FightMainWnd_Skill::AfterInit() {
    mSkillGT = UIGridTool(Find("Skills"), nullptr);
    mLook = Find<engine::CanvasGroup>("Skills");
    mEffects = AddComponent<WndPlayEffectComponent>();
}

void FightMainWnd_Skill::AfterShow() {
    Listen<FightingCtrlEvents::NoticeRoleChange>(&FightMainWnd_Skill::Refresh);
    Listen<FightingEvents::OpenSkillClickEvent>(&FightMainWnd_Skill::OnOpenSkillClick);
    Listen<FightingEvents::ReleaseSkillCountdownEvent>(&FightMainWnd_Skill::OnCountdown);
    Listen<FightingEvents::OperateFinishEvent>(&FightMainWnd_Skill::EndChoice);
    Listen<FightMainSkillWndEvent::SelectSkillEvent>(&FightMainWnd_Skill::OnSelectSkill);
    Listen<FightMainBagWndEvent::SelectItemEvent>(&FightMainWnd_Skill::OnSelectItem);
    Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&FightMainWnd_Skill::OnRoundReport);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainWnd_Skill::OnFightingFinish);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FightMainWnd_Skill::Refresh);
    mCanSelect = false;
    mChosen = 0;
    Refresh();
}

// ---- Display of the skills

void FightMainWnd_Skill::Refresh() {
    mUnit = ActingUnit();
    std::vector<std::shared_ptr<Msg::SkillData>> skills;
    if (mUnit) skills = mUnit->Skill;
    std::erase(skills, nullptr);
    const bool isOwn = mUnit && mUnit->Uuid == Game::Get<CharacterDataController>().UUID();
    if (!isOwn) std::ranges::stable_sort(skills, {}, &Msg::SkillData::SkillId);
    constexpr size_t kPlaces = 5;
    if (skills.size() > kPlaces) skills.resize(kPlaces);
    mSkillGT.Fill(skills, [this](engine::Node* cell, const auto& skill, int) { ShowSkill(cell, *skill); });
    if (mLook) mLook->alpha = mCanSelect || !Fight() ? 1 : 0.6f;
}

void FightMainWnd_Skill::ShowSkill(engine::Node* cell, const Msg::SkillData& skill) {
    const int id = skill.SkillId, level = skill.Level;
    const SkillBase* row = SkillBaseManager::instance().Find(id);
    const SkillAttributeBase* limits = SkillAttributeBaseManager::instance().Find(id, level);
    cell->SetActive(row && limits);
    if (!row || !limits) return Logger::LogErrorFormat("找不到技能配置表 id = {0} level = {1}", id, level);

    const ESkillState state = StateOf(*mUnit, skill, *row, Mode());
    SetIcon("Image_Icon", EIconType::Skill, row->Icon, cell);
    UIHelper::GreyImage(Find<engine::Image>("Image_Icon", cell),
                        state != ESkillState::Ready && state != ESkillState::Resting);
    SetText("Text_Name", row->Name, cell);
    ShowAims(Find("SkillGoal", cell), *row);

    SetActive("SkillNum", !skill.IsNotLimitCount, cell);
    SetText("SkillNum",
            Fight() ? engine::Format("{0}/{1}", skill.BattleCount, limits->BattleLimit)
                    : engine::Format("{0}/{1}", skill.InstanceCount, limits->InstanceLimit),
            cell);
    engine::Node* rest = Find("SkillCd", cell);
    SetActive(rest, skill.Cd > 0);
    ShowRatio(Find<engine::Image>("Share", rest), skill.Cd, limits->SkillCD + 1);
    SetText("Text", skill.Cd, rest);

    SetActive("Image_CheckMark", id == mChosen, cell);
    engine::Node* glow = Find("EffectRoot", cell);
    if (id == mChosen)
        mEffects->PlayEffect(kChosenEffect, glow);
    else if (mCanSelect && !mChosen && state == ESkillState::Ready)
        mEffects->PlayEffect(kReadyEffect, glow);
    else
        mEffects->ClearItemEffect(glow);

    RegisterEventClick(cell, [this, cell, id] { SelectSkill(cell, id); });
    OnHold(cell, 1, [=] { TipsHelper::ShowSkillTips(cell, id, level, OpenBuildingType::FightMainSKill); });
}

// ---- Touches on skills

void FightMainWnd_Skill::SelectSkill(engine::Node* cell, int skillID) {
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    const auto skill = std::ranges::find_if(mUnit->Skill, [=](const auto& one) { return one->SkillId == skillID; });
    if (!mCanSelect || !row || skill == mUnit->Skill.end()) return;
    switch (StateOf(*mUnit, **skill, *row, Mode())) {
        case ESkillState::Ready: return Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{row});
        case ESkillState::Resting: return TipsWnd::ShowTips(CommonHelper::GetMessyBase(kResting, "技能冷却中!"));
        case ESkillState::UsedUp: return TipsWnd::ShowText(kUsedUp);
        case ESkillState::NobodyNear: return TipsWnd::ShowText(kNobodyNear);
        case ESkillState::Calm:  // needs full pressure, as the skill's tip explains
            return TipsHelper::ShowSkillTips(cell, skillID, (*skill)->Level, OpenBuildingType::FightMainSKill);
    }
}

// ---- Events of a fight

void FightMainWnd_Skill::OnOpenSkillClick() {
    mCanSelect = true;
    mChosen = 0;
    Game::WindowsMgr().CloseWindow<FightActionTipsWnd>();
    mTip = FightTips::ShowAt(FightTips::EPos::FightTips, CommonHelper::GetTranslate(kChooseSkill));
    Refresh();
}

// Marks the selected skill, also one that the fight selects by itself.
void FightMainWnd_Skill::OnSelectSkill(const FightMainSkillWndEvent::SelectSkillEvent& event) {
    if (!event.SelectedSkill || !mUnit) return;
    const int id = event.SelectedSkill->ID;
    const auto skill = std::ranges::find_if(mUnit->Skill, [=](const auto& one) { return one->SkillId == id; });
    if (skill == mUnit->Skill.end()) return;
    mChosen = id;
    mTip = FightTips::ShowAt(FightTips::EPos::FightTips, CommonHelper::GetTranslate(kChooseTarget));
    Game::WindowsMgr().ShowWindow<Tips_FightSkillWnd2>(id, (*skill)->Level);
    Refresh();
}

void FightMainWnd_Skill::OnSelectItem() {
    if (!mCanSelect) return;
    mChosen = 0;
    mTip = FightTips::ShowAt(FightTips::EPos::FightTips, CommonHelper::GetTranslate(kChooseTarget));
    Game::WindowsMgr().CloseWindow<Tips_FightSkillWnd2>();
    Refresh();
}

void FightMainWnd_Skill::OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event) {
    if (event.CountDownTime <= 0) EndChoice();
}

void FightMainWnd_Skill::EndChoice() {
    if (!std::exchange(mCanSelect, false)) return;
    mTip = nullptr;
    Game::WindowsMgr().CloseWindow<Tips_FightSkillWnd2>();
    Refresh();
}

// Marks the skill that the unit uses in this round, also one that the server chose.
void FightMainWnd_Skill::OnRoundReport(const FightingCtrlEvents::NoticeRoundReportEvent& event) {
    EndChoice();
    Game::WindowsMgr().ShowWindow<FightActionTipsWnd>();
    mChosen = 0;
    for (const auto& action : event.Data->Actions) {
        if (!action || !mUnit || action->OwnerUUID != mUnit->Uuid || !action->OperaReport) continue;
        if (const auto& skill = action->OperaReport->SkillReport) mChosen = static_cast<int>(skill->SkillID);
        break;
    }
    Refresh();
}

void FightMainWnd_Skill::OnFightingFinish() {
    EndChoice();
    Game::WindowsMgr().CloseWindow<FightActionTipsWnd>();
    mChosen = 0;
    Refresh();
}

}  // namespace VurHotfixRunTime
