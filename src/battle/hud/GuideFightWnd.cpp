#include "battle/hud/GuideFightWnd.h"

#include "battle/fight/FightingHelper.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "battle/hud/pages/SkillAims.h"
#include "engine/RectTransform.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"
#include "features/guide/GuideController.h"
#include "features/skills/SkillHelper.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/framework/PointerListener.h"
#include "ui/widgets/Show.h"
#include "world/builders/GameDefine.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideFightWnd, WindowBase>();

void GuideFightWnd::AfterInit() {
    mStepList.clear();
    for (engine::Node* step = TryFind("Step0"); step;
         step = TryFind(engine::Format("Step{0}", static_cast<int>(mStepList.size()))))
        mStepList.push_back(step);
}

void GuideFightWnd::AfterShow() {
    for (engine::Node* step : mStepList) step->SetActive(false);
    mCurrStep = -1;
    PointerListener::ClickListenerHandle = [this](const engine::PointerEvent& event) {
        if (!mClickGo || event.pressed != mClickGo) return Game::Get<GuideController>().OnClickFailEverHandle(event);
        StartNextStep();
        return true;
    };
    Listen<FightingEvents::OperateFinishEvent>(&GuideFightWnd::StartNextStep);
    Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&GuideFightWnd::Finish);  // somebody else has decided
    Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{true});
    StartNextStep();
}

// However it ends: the player's time runs again.
void GuideFightWnd::BeforeClose() {
    PointerListener::ClickListenerHandle = {};
    mClickGo = nullptr;
    Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{false});
}

void GuideFightWnd::StartNextStep() {
    if (mCurrStep >= 0) mStepList[static_cast<size_t>(mCurrStep)]->SetActive(false);
    if (++mCurrStep >= static_cast<int>(mStepList.size())) return Finish();
    engine::Node* step = mStepList[static_cast<size_t>(mCurrStep)];
    step->SetActive(true);
    mClickGo = TryFind("bgmask", step);
    if (mClickGo) RegisterEventClick(mClickGo, [] {});
    if (mCurrStep == 2) ShowFirstSkill();
    if (mCurrStep == 3) ShowFirstEnemy();
}

void GuideFightWnd::Finish() {
    mCurrStep = -1;
    Close();
    Game::Get<GuideController>().TryStartNextGuide();
}

// ---- What the pages point to

void GuideFightWnd::ShowFirstSkill() {
    const auto& pages = FightMainWnd_RoleInfo::All();  // each kind of fight has its own
    const auto shown = std::ranges::find_if(pages, [](const auto* page) { return page->IsVisible(); });
    const engine::Node* first = shown != pages.end() ? (*shown)->gameObject()->Find("SkillElem") : nullptr;
    const auto unit = ActingUnit();
    const auto skill = unit && !unit->Skill.empty() ? unit->Skill.front() : nullptr;
    const SkillBase* row = skill ? SkillBaseManager::instance().Find(skill->SkillId) : nullptr;
    if (!first || !row) return Finish();  // nothing would lead on
    engine::Node* place = Find("SkillElem");
    const auto corners = first->Rect()->WorldCorners();
    place->SetPosition((corners[0] + corners[2]) * 0.5f);
    SetIcon("SkillIcon", EIconType::Skill, row->Icon, place);
    SetText("NameText", row->Name, place);
    SetText("FightText", engine::Format("Lv.{0}", skill->Level), place);
    SetText("SkillText", SkillHelper::GetSkillDes(row->ID, skill->Level), place);
    ShowAims(Find("SkillGoal", place), *row);
    mClickGo = Find("Mask", place);
    RegisterEventClick(mClickGo, [row] { Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{row}); });
}

void GuideFightWnd::ShowFirstEnemy() {
    const UnitGroup* enemies = FightingHelper::GetDefencer();
    if (!enemies || enemies->Units().empty() || !GameDefine::CurrentCamera) return;
    const engine::Vec3 place = enemies->Units().front()->Transform()->Position();
    PlaceAt(Find("TargetPos"), GameDefine::CurrentCamera->WorldToScreen(place).Flat());
}

}  // namespace VurHotfixRunTime
