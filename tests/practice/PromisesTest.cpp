// Checks row by row that skills and states do in a fight what their texts say.
#include <gtest/gtest.h>

#include <regex>

#include "features/skills/SkillHelper.h"
#include "practice/fight/States.h"
#include "protocol/Units.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Skills.h"

namespace practice {

namespace {

using VurHotfixRunTime::SkillHelper;

constexpr int kStrong = 10'000, kHuge = 1'000'000'000;
constexpr int kFist = 300301;

// Sets up four units a side. The first unit always hits, and does the same damage each time; all others hardly hurt.
struct Arena {
    explicit Arena(int skill, int level = 1, bool isFirst = true) {
        for (int place = 0; place < 8; ++place) {
            const auto unit = Monster(3002, 5, place + 1);
            auto& attributes = *unit->UnitAttr;
            attributes = {};
            attributes.MaxHp = kHuge;
            attributes.Hp = kHuge / 2;
            attributes.MinAttack = attributes.MaxAttack = place ? 0 : kStrong;
            attributes.Precision = 1'000;
            attributes.Agility = place ? 10 : isFirst ? 1'000 : 1;
            unit->Skill.resize(1);
            unit->Skill.front()->SkillId = place ? kFist : skill;
            unit->Skill.front()->Level = place ? 1 : level;
            (place < 4 ? ours : theirs).push_back(unit);
        }
        ours.front()->UnitAttr->MaxPressure = ours.front()->UnitAttr->Pressure = 100;
        fight.emplace(ours, theirs);
    }
    // Returns a unit that the skill can aim at.
    Fight::Unit Aim() const {
        const auto& skill = *SkillBaseManager::instance().Find(ours.front()->Skill.front()->SkillId);
        const auto& side = skill.AimCamp ? theirs : ours;
        return skill.AimOwner == 2 ? ours.front() : side[static_cast<size_t>(skill.AimPos.Pos.back() - 1)];
    }
    bool Use(int64_t target) {
        Msg::ChooseOperDef choice;
        choice.DstId = 1;
        choice.SkillOper = std::make_shared<Msg::SkillOper>();
        choice.SkillOper->SkillID = ours.front()->Skill.front()->SkillId;
        choice.SkillOper->Targets = {target};
        return fight->Choose(choice);
    }
    Fight::Side ours, theirs;
    std::optional<Fight> fight;
};

// Returns the number that the pattern finds in the text, or 0.
int Number(const std::string& text, const std::string& pattern) {
    std::smatch found;
    return std::regex_search(text, found, std::regex(pattern)) ? std::stoi(found[1]) : 0;
}
bool Says(const std::string& text, const char* words) { return text.find(words) != std::string::npos; }

int TargetsOf(const std::string& text) {
    const int places = Number(text, "(\\d)个位置");
    return places ? places : Says(text, "全体") ? 4 : 1;
}

int Changed(const Msg::TargetReport& report) { return report.Value ? report.Value->AttriDatas.front()->Dvalue : 0; }

// Returns the names that stand in 【】.
std::set<std::string> StatesIn(const std::string& text) {
    std::set<std::string> names;
    const std::string open = "【", close = "】";
    for (size_t at = 0; (at = text.find(open, at)) != std::string::npos;) {
        at += open.size();
        names.insert(text.substr(at, text.find(close, at) - at));
    }
    return names;
}

class Promises : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        ASSERT_GT(SkillBaseManager::instance().Size(), 0);
    }
};

TEST_F(Promises, SkillsDoWhatTheySay) {
    int checked = 0;
    for (const auto& level : SkillAttributeBaseManager::instance().Rows()) {
        const auto& skill = *SkillBaseManager::instance().Find(level.ID);
        if (skill.UseType) continue;
        const std::string text = SkillHelper::GetSkillDes(level.ID, level.Level);
        SCOPED_TRACE(skill.Name + std::to_string(level.ID) + " Lv." + std::to_string(level.Level) + ": " + text);
        Arena arena(level.ID, level.Level);
        ASSERT_TRUE(arena.Use(arena.Aim()->Uuid));
        const auto report = arena.fight->PlayRound();
        const auto action = std::ranges::find(report->Actions, 1, &Msg::ActionReport::OwnerUUID);
        ASSERT_NE(action, report->Actions.end());
        const auto& targets = (*action)->OperaReport->SkillReport->Targets;
        const int damage = Number(text, "造成([\\d.]+)%的伤害"), healing = Number(text, "治疗效果([\\d.]+)%");
        int struck = 0;
        std::set<std::string> laid;
        for (const auto& one : targets) {
            for (const auto& state : one->Buffs)
                if (const auto* row = BuffBaseManager::instance().Find(static_cast<int>(state->BuffID))) {
                    laid.insert(row->Name);
                }
            if (one->Type == Msg::TargetReport::Types::ETargetReportType::Buffer) continue;
            ++struck;
            EXPECT_EQ(Changed(*one), kStrong / 100 * (damage + healing));
        }
        EXPECT_EQ(struck, TargetsOf(text));
        EXPECT_EQ(laid, StatesIn(text));
        EXPECT_EQ(arena.ours.front()->Skill.front()->Cd, level.SkillCD);
        ++checked;
    }
    EXPECT_GT(checked, 1'000);
}

// Each level of a skill whose training has a price changes the skill's description, or shortens its rest.
TEST_F(Promises, EachLevelOfASkillBringsSomething) {
    const auto& levels = SkillAttributeBaseManager::instance();
    for (const auto& level : levels.Rows()) {
        const auto* next = levels.Find(level.ID, level.Level + 1);
        if (!next || !level.tariningCost.ID || SkillBaseManager::instance().Find(level.ID)->UseType) continue;
        EXPECT_TRUE(next->SkillCD < level.SkillCD ||
                    SkillHelper::GetSkillDes(level.ID, level.Level) != SkillHelper::GetSkillDes(level.ID, next->Level))
            << level.ID << " Lv." << level.Level;
    }
}

TEST_F(Promises, StatesLastAsLongAsTheySay) {
    for (const auto& level : SkillAttributeBaseManager::instance().Rows()) {
        if (level.Level > 1 || SkillBaseManager::instance().Find(level.ID)->UseType) continue;
        for (const int buff : level.Buff2Target.buffID.empty() ? level.Buff2Self.buffID : level.Buff2Target.buffID) {
            const auto& state = *BuffBaseManager::instance().Find(buff);
            const int rounds = Number(state.Desc, "(\\d)回合$");
            for (const bool isFirst : {true, false}) {
                SCOPED_TRACE(std::to_string(level.ID) + (isFirst ? " first " : " last ") + state.Name + state.Desc);
                Arena arena(level.ID, 1, isFirst);
                const auto bearer = arena.Aim();
                ASSERT_TRUE(arena.Use(bearer->Uuid));
                int lay = 0, acted = 0, worked = 0;
                for (int round = 0; round < 6; ++round) {
                    if (round == 1) arena.ours.front()->Skill.front()->SkillId = kFist;
                    const auto lies = [buff](const auto& one) { return one->BufferId == buff; };
                    lay += std::ranges::any_of(bearer->Buffer, lies);
                    const auto report = arena.fight->PlayRound();
                    acted += std::ranges::count(report->Actions, bearer->Uuid, &Msg::ActionReport::OwnerUUID) > 0;
                    for (const auto& start : report->Starts)
                        for (const auto& pain : start->Buffs)
                            worked += pain->TargetUUID == bearer->Uuid && static_cast<int>(pain->BuffID) == buff;
                }
                if (Says(state.Desc, "无法行动"))
                    EXPECT_EQ(acted, 6 - rounds);
                else
                    EXPECT_EQ(lay, rounds);
                if (Says(state.Desc, "每回合")) {
                    EXPECT_EQ(worked, rounds);
                }
            }
        }
    }
}

// Tests texts like "精准降低20%": practice/fight/States.cpp lists which state alters what.
TEST_F(Promises, StatesAlterWhatTheySay) {
    using Attribute = Msg::EAttributeType;
    constexpr int kValue = 1'000;
    struct Word {
        const char* name;
        Attribute attribute;
        int percent = kValue / 100;  // how much the attribute changes for each percent; chances have their own values
    };
    constexpr Word kWords[]{{"攻击", Attribute::MinAttack}, {"防御", Attribute::Defense},
                            {"速度", Attribute::Agility},   {"闪避", Attribute::Dodge, 1},
                            {"暴击", Attribute::Crit, 100}, {"精准", Attribute::Precision}};
    int checked = 0;
    for (const auto& state : BuffBaseManager::instance().Rows()) {
        const auto unit = Monster(3002, 5, 1);
        AddState(*unit, state.ID);
        for (const auto& [name, attribute, percent] : kWords) {
            const std::string word = "(?:全属性|" + std::string(name) + ")";
            const int more = Number(state.Desc, word + "提高(\\d+)%"), less = Number(state.Desc, word + "降低(\\d+)%");
            if (!more && !less) continue;
            EXPECT_EQ(WithStates(*unit, attribute, kValue) - kValue, (more - less) * percent)
                << state.ID << ' ' << state.Name << ": " << state.Desc;
            ++checked;
        }
    }
    EXPECT_GT(checked, 0);
}

}  // namespace

}  // namespace practice
