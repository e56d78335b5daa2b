#include "features/followers/growth/FollowWnd_Skill.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/growth/Growth.h"
#include "features/guide/GuideController.h"
#include "features/skills/SkillCell.h"
#include "framework/Records.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FollowWnd_Skill, WindowBase>();
const TabPage sPage{"FollowWnd_Skill", "Building_FollowBuilding", 3};

constexpr int kTrained = 151, kRisen = 179, kFollowerTooLow = 680;  // ids of texts

// Returns the follower's skills, all marked as unlocked: the server's record may leave that out.
std::vector<Msg::SkillData> OpenSkills(const RetinueInfo& follower) {
    std::vector<Msg::SkillData> skills;
    for (const auto& skill : SkillsOf(follower)) skills.emplace_back(*skill).IsOpen = true;
    return skills;
}

}  // namespace

void FollowWnd_Skill::AfterInit() {
    mSkills.Use(Find("Content"), Find("SkillItem"));
    mSkills.OnSelect([this](int64_t) { RefreshSkill(); });
    mPanel.Use(Find("Skilldetailed"), [this] { TrainingClick(); });
}

void FollowWnd_Skill::AfterShow() {
    Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_Skill::OnRetinue);
    Listen<RetinueEvent::RetinueSkillTrainingEvent>(&FollowWnd_Skill::OnSkillTraining);
    OnRetinue();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::FollowSkill);
}

void FollowWnd_Skill::OnRetinue() {
    RefreshInfo();
    mSkills.SelectFirst();
}

void FollowWnd_Skill::RefreshInfo() {
    const RetinueInfo* follower = Game::Get<RetinueController>().OwnShownRetinue();
    if (!follower) return mSkills.Clear();
    mSkills.Fill(OpenSkills(*follower), [this](engine::Node* cell, const Msg::SkillData& skill) {
        ShowSkillCell(*this, cell, skill.SkillId, &skill);
    });
}

void FollowWnd_Skill::RefreshSkill() {
    const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
    if (!follower) return;
    const auto skills = OpenSkills(*follower);
    const auto index = static_cast<size_t>(mSkills.Selected());
    // Keeps the button even at the follower's limit: a press tells why he learns no more.
    if (index < skills.size()) mPanel.Show(skills[index].SkillId, &skills[index], std::numeric_limits<int>::max());
}

void FollowWnd_Skill::TrainingClick() {
    const RetinueInfo* follower = Game::Get<RetinueController>().ShowRetinueInfo();
    if (!follower) return;
    const auto skills = SkillsOf(*follower);
    const auto skill = Records::At(skills, mSkills.Selected());
    const auto* row = skill ? SkillAttributeBaseManager::instance().Find(skill->SkillId, skill->Level) : nullptr;
    if (!row) return;
    if (skill->Level >= follower->LV()) return TipsWnd::ShowText(kFollowerTooLow);
    WithEnough(row->tariningCost.ID, row->tariningCost.Num,
               [this, rid = follower->RId(), id = skill->SkillId, level = skill->Level] {
                   mWait.Press([&] {
                       mFormerLevel = level;
                       Game::Get<RetinueController>().ReqRetinueSkillTraining(rid, id);
                   });
               });
}

void FollowWnd_Skill::OnSkillTraining(const RetinueEvent::RetinueSkillTrainingEvent& event) {
    mWait.Free();
    const Msg::L2C_RetinueSkillTraining& reply = *event.cmd;
    if (reply.RetCode != 0) return;
    TipsWnd::ShowText(reply.Level == mFormerLevel ? kTrained : kRisen);
    RefreshInfo();
    RefreshSkill();
}

}  // namespace VurHotfixRunTime
