#include "features/guild/hall/GuildSkillWnd.h"

#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "protocol/GuildCommands.h"
#include "rules/Rules.h"
#include "tables/catalogue/Guild.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/AttributeRows.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GuildSkillWnd, WindowBase>();
const auto sInfoType = Describe<GuildSkillInfoWnd, WindowBase>();
const TabPage sPage{"GuildSkillWnd", "BuildingCreateGuildWnd", 3};

GuildController& Guilds() { return Game::Get<GuildController>(); }

// Returns the row of the level that the player has learned; of level 0 for a skill that he has not learned.
const GuildSkillBase* RowOf(int skillId) {
    return GuildSkillBaseManager::instance().Find(skillId, std::max(Guilds().GetGuildSkillLv(skillId), 0));
}

// Returns one row for every skill, in the table's order.
std::vector<const GuildSkillBase*> AllSkills() {
    std::vector<const GuildSkillBase*> skills;
    for (const auto& row : GuildSkillBaseManager::instance().Rows())
        if (const auto* learned = RowOf(row.id); learned == &row) skills.push_back(learned);
    return skills;
}

}  // namespace

void GuildSkillWnd::AfterInit() {
    mSkills.Use(Find("Content"), Find("SkillItem"));
    mSkills.OnSelect([this](int64_t id) { RefreshInfo(static_cast<int>(id)); });
    mCost.Use(Find("GuildCost"));
    RegisterEventClick("Button_study", [this] {
        mStudy.SendAwaiting<L2C_LearnGuildSkill>(
            [this] { Guilds().ReqLearnGuildSkill(static_cast<int>(mSkills.Selected())); });
    });
}

void GuildSkillWnd::AfterShow() {
    Listen<GuildWndEvent::GuildSkillsInfo>(&GuildSkillWnd::RefreshUI);
    Listen<GuildWndEvent::GuildBaseInfo>(&GuildSkillWnd::RefreshUI);
    Listen<GuildWndEvent::GuildLearnSkill>(&GuildSkillWnd::OnLearnGuildSkill);
    Listen<OwnedEvent>(&GuildSkillWnd::ShowContribution);
    ShowContribution();
    RefreshUI();
}

void GuildSkillWnd::RefreshUI() {
    mSkills.Fill(AllSkills(), &GuildSkillBase::id, [this](engine::Node* cell, const GuildSkillBase& row) {
        SetIcon("Image_Icon", EIconType::Skill, row.icon, cell);
        SetText("Text_Name", row.name, cell);
        SetText("Text_Level", row.level > 0 ? engine::Format("Lv.{0}", row.level) : "", cell);
    });
    mSkills.Selected() == Rows::kNone ? mSkills.SelectFirst() : RefreshInfo(static_cast<int>(mSkills.Selected()));
}

void GuildSkillWnd::RefreshInfo(int skillId) {
    constexpr int kLimit = 311, kComplete = 355;
    const GuildSkillBase* row = RowOf(skillId);
    if (!row) return;
    const bool isComplete = !GuildSkillBaseManager::instance().Find(skillId, row->level + 1);
    const bool isAllowed = !isComplete && Guilds().GetGuildLevel() >= row->guildLimit;
    engine::Node* info = Find("SkillInfo");
    SetText("Text_Name",
            (row->level > 0 ? engine::Format("<color=#E6B35AFF>Lv.{0}</color> ", row->level) : "") + row->name, info);
    SetText("NowLevel", GuildHelper::GetGuildSkillDes(skillId, row->level));
    SetText("NextLevel", GuildHelper::GetGuildSkillDes(skillId, row->level + 1));
    SetActive("Next", !isComplete);
    if (!row->cost.data.empty()) mCost.Show(row->cost.data.front().ID, row->cost.data.front().Num);
    SetText("CantLearn",
            isComplete ? CommonHelper::GetTranslate(kComplete) : CommonHelper::Format(kLimit, row->guildLimit));
    SetActive("CantLearn", !isAllowed);
    SetActive("Button_study", isAllowed);
}

void GuildSkillWnd::ShowContribution() {
    constexpr int kContribution = 103001;
    SetText("NumText", Rules::CountOwned(kContribution), Find("Contribution"));
}

void GuildSkillWnd::OnLearnGuildSkill() {
    constexpr int kLearned = 588;
    TipsWnd::ShowText(kLearned);
    RefreshUI();
}

void GuildSkillInfoWnd::AfterInit() {
    mLines.Use(Find("Content"), Find("Line"));
    RegisterEventClick("Close", [this] { Close(); });
}

void GuildSkillInfoWnd::AfterShow() {
    mLines.Fill(AllSkills(), &GuildSkillBase::id, [this](engine::Node* line, const GuildSkillBase& row) {
        const AttributeRow attribute{.type = row.attri.ID, .value = row.attri.Num, .isRate = true};
        SetText("Name", attribute.Name(), line);
        SetText("Num", attribute.Value(), line);
    });
}

}  // namespace VurHotfixRunTime
