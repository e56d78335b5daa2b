#include "battle/hud/GuideFightWnd.h"

#include "battle/fight/FightMode.h"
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
#include "scenes/procedures/ProcedureHelper.h"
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
    // Ends the guide when a round begins, which may happen before the player has chosen.
    Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&GuideFightWnd::Finish);
    Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{true});
    StartNextStep();
}

// Starts the player's countdown again, which stands still during the guide.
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
    Update(0);
}

// Moves the guide's marks to the skill and the enemy in every frame, as the screen may change its size.
void GuideFightWnd::Update(float) {
    if (mCurrStep == 2) PointAtSkill();
    if (mCurrStep == 3) PointAtEnemy();
}

void GuideFightWnd::Finish() {
    mCurrStep = -1;
    Close();
    Game::Get<GuideController>().TryStartNextGuide();
}

// ---- Nodes that the guide's pages point to

// Explains the first of the unit's skills that is ready and can hit an enemy now.
void GuideFightWnd::ShowFirstSkill() {
    const auto& pages = FightMainWnd_RoleInfo::All();  // each kind of fight has a page of its own
    const auto shown = std::ranges::find_if(pages, [](const auto* page) { return page->IsVisible(); });
    const auto unit = ActingUnit();
    const auto skills = unit ? unit->Skill : std::vector<std::shared_ptr<Msg::SkillData>>();
    const auto skill = std::ranges::find_if(skills, [&](const auto& one) {
        const SkillBase* row = one ? SkillBaseManager::instance().Find(one->SkillId) : nullptr;
        return row && row->AimCamp != 0 &&
               StateOf(*unit, *one, *row, FightMode::Of(ProcedureHelper::Present())) == ESkillState::Ready;
    });
    if (shown == pages.end() || skill == skills.end()) return Finish();  // without a skill the guide cannot go on
    const SkillBase* row = mSkill = SkillBaseManager::instance().Find((*skill)->SkillId);
    engine::Node* cell = (*shown)->gameObject()->Find(engine::Format("Skill{0}", skill - skills.begin() + 1));
    if (!cell) return Finish();
    engine::Node* place = Find("SkillElem");
    mSkillIcon = cell->Find("Image_Icon");
    SetIcon("SkillIcon", EIconType::Skill, row->Icon, place);
    SetText("NameText", row->Name, place);
    SetText("FightText", engine::Format("Lv.{0}", (*skill)->Level), place);
    SetText("SkillText", SkillHelper::GetSkillDes(row->ID, (*skill)->Level), place);
    ShowAims(Find("SkillGoal", place), *row);
    mClickGo = Find("Mask", place);
    RegisterEventClick(mClickGo, [row] { Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{row}); });
}

void GuideFightWnd::PointAtSkill() {
    if (!mSkillIcon) return;
    const auto corners = mSkillIcon->Rect()->WorldCorners();
    Find("SkillElem")->SetPosition((corners[0] + corners[2]) * 0.5f);
}

void GuideFightWnd::PointAtEnemy() {
    const UnitGroup* enemies = FightingHelper::GetDefencer();
    if (!enemies || enemies->Units().empty() || !GameDefine::CurrentCamera) return;
    const auto& aims = mSkill->AimPos.Pos;
    const int nearest = aims.empty() ? 0 : std::ranges::min(aims) - 1;
    const auto& enemy = enemies->Units()[std::min(static_cast<size_t>(nearest), enemies->Units().size() - 1)];
    const engine::Vec3 place = enemy->Transform()->Position();
    PlaceAt(Find("TargetPos"), GameDefine::CurrentCamera->WorldToScreen(place).Flat());
}

}  // namespace VurHotfixRunTime
