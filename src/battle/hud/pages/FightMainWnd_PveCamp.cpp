#include "battle/hud/pages/FightMainWnd_PveCamp.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/pages/SkillAims.h"
#include "battle/hud/tips/UseTipsWnd.h"
#include "engine/Shown.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "features/skills/SkillHelper.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_PveCamp, WindowBase>();

namespace {

PveCampController& Camp() { return Game::Get<PveCampController>(); }

const SampleWindow<FightMainWnd_PveCamp> sSample{[] {
    std::vector<std::shared_ptr<Msg::SkillData>> skills;
    for (const int id : {101011, 101012, 101013}) {
        skills.push_back(std::make_shared<Msg::SkillData>());
        skills.back()->SkillId = id;
        skills.back()->Level = 1;
    }
    Camp().CampSkillList = skills;
    Camp().ActionPoint = 12;
    Camp().Time = 90;
    Game::WindowsMgr().ShowWindow<FightMainWnd_PveCamp>();
}};

}  // namespace

void FightMainWnd_PveCamp::AfterInit() {
    mSkills.Use(Find("SkillListContent"), Find("CampSkillItem"), "Image_CheckMark");
    mSkills.OnSelect([this](int64_t id) { SelectSkill(static_cast<int>(id)); });
    RegisterEventClick("Button_Finish", [] { Camp().ReqCampStop(); });
}

void FightMainWnd_PveCamp::AfterShow() {
    Listen<PveCampCtrlEvents::SrvRspUseSkillResultEvent>(&FightMainWnd_PveCamp::SetActionPoint);
    Listen<FightMainBagWndEvent::SelectItemEvent>(&FightMainWnd_PveCamp::ForgetSkill);
    constexpr float kDark = 1;  // seconds of darkness, in which the party sits down
    engine::SetOpacity(Find("LoadBg"), 1);
    engine::FadeTo(Find("LoadBg"), 0, kDark).SetRealTime();
    mLasts = Camp().Time;
    mEnd = engine::Time::UnscaledNow() + mLasts;
    SetActive("Countdown", mLasts > 0);
    SetActionPoint();
    ForgetSkill();
    mSkills.Fill(Camp().CampSkillList, &Msg::SkillData::SkillId,
                 [this](engine::Node* cell, const Msg::SkillData& skill) { ShowSkill(cell, skill); });
}

void FightMainWnd_PveCamp::Update(float) {
    const auto* item = Game::WindowsMgr().FindWindow<UseTipsWnd>();
    SetActive("Bg", !item || !item->IsVisible());  // hidden while an item's card covers the same place
    if (mLasts <= 0) return;
    const double left = mEnd - engine::Time::UnscaledNow();
    Find<engine::Image>("Image_Countdown")->SetFillAmount(static_cast<float>(left / mLasts));
    SetText("Text_Countdown", std::floor(std::max(left, 0.0)));
    if (left > 0) return;
    mLasts = 0;
    SetActive("Countdown", false);
}

void FightMainWnd_PveCamp::ForgetSkill() {
    mSkills.Deselect();
    SetActive("SkillInfo", false);
    SetActive("selectSkillText", true);
    SetActive("selectTargeText", false);
}

void FightMainWnd_PveCamp::SetActionPoint() { SetText("Text_ActionPoint", Camp().ActionPoint); }

void FightMainWnd_PveCamp::ShowSkill(engine::Node* cell, const Msg::SkillData& skill) {
    const int id = skill.SkillId, level = skill.Level;
    const SkillBase* row = SkillBaseManager::instance().Find(id);
    const SkillAttributeBase* costs = SkillAttributeBaseManager::instance().Find(id, level);
    if (!row || !costs) return Logger::LogErrorFormat("找不到技能配置表 id = {0} level = {1}", id, level);
    SetIcon("Image_SkillIcon", EIconType::Skill, row->Icon, cell);
    SetText("NameText", row->Name, cell);
    SetText("CostText", costs->campCost, cell);
    OnHold(cell, 0.4f, [=] { TipsHelper::ShowSkillTips(cell, id, level, OpenBuildingType::SKill); });
}

void FightMainWnd_PveCamp::SelectSkill(int skillID) {
    constexpr int kTooFewPoints = 362;
    const auto& skills = Camp().CampSkillList;
    const auto skill = std::ranges::find_if(skills, [=](const auto& one) { return one && one->SkillId == skillID; });
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    const auto* costs =
        skill == skills.end() ? nullptr : SkillAttributeBaseManager::instance().Find(skillID, (*skill)->Level);
    if (!row || !costs) return;
    if (Camp().ActionPoint < costs->campCost) {
        Game::EventMgr().FireNow(PveCampWndEvent::SelectSkillEvent{});
        ForgetSkill();
        return TipsWnd::ShowText(kTooFewPoints);
    }
    Game::EventMgr().FireNow(PveCampWndEvent::SelectSkillEvent{row});
    SetActive("SkillInfo", true);
    SetActive("selectSkillText", false);
    SetActive("selectTargeText", true);
    engine::Node* info = Find("SkillInfo");
    SetText("NameText", row->Name, info);
    SetText("LevelText", engine::Format("Lv{0}", (*skill)->Level), info);
    SetText("SkillText", SkillHelper::GetSkillDes(skillID, (*skill)->Level), info);
    ShowAims(Find("SkillGoal", info), *row);
}

}  // namespace VurHotfixRunTime
