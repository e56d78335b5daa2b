/*
 * Presents a card's figure and, if there is one, the skills that belong to it. InitData gives the
 * item before the window is shown; AfterShow then lets CardFigure do the figure and name, and
 * takes the key of the skill preview from the item's row. The skill rows are a fixed set from the
 * template, switched on as needed.
 */
#include "ui/tips/Tips_ModelWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "framework/registry/Registry.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_ModelWnd, WindowBase>();

void Tips_ModelWnd::AfterInit() {
    m_SkillGOs.clear();
    // Child 0 is not taken as a skill row, so it is never hidden here.
    if (const engine::Node* skills = Find("Tips/Skill"))
        for (size_t row = 1; row < skills->ChildCount(); ++row) m_SkillGOs.push_back(skills->Child(row));
    RegisterEventClick("Close", [this] { Close(); });
}

void Tips_ModelWnd::AfterShow() {
    // Hides all rows first, so that those without a skill, or without any figure, stay hidden.
    for (engine::Node* row : m_SkillGOs) SetActive(row, false);
    // The skills depend on the figure's success. atoi stops at the first character that is no
    // digit, so "12|3" gives 12.
    if (m_ItemBase &&
        mFigure.Show(*this, *m_ItemBase, Find("Tips/UnitPreview/Scaler"), Find<engine::Text>("Tips/Skill/Text")))
        ShowSkills(std::atoi(m_ItemBase->num.c_str()));  // the id stands before a "|"
}

void Tips_ModelWnd::ShowSkills(int key) {
    const auto* preview = SkillPreviewBaseManager::instance().Find(key);
    if (!preview) {
        Logger::LogErrorFormat("can not find SkillPreviewBaseManager ID={0}", key);
        return;
    }
    // The lists may differ in length: a missing description or icon becomes an empty string.
    const auto entry = [](const std::vector<std::string>& texts, size_t index) {
        return index < texts.size() ? texts[index] : std::string();
    };
    // The names decide the number: five names and four rows show four skills.
    const size_t count = std::min(preview->skillName.skill.size(), m_SkillGOs.size());
    for (size_t index = 0; index < count; ++index) {
        engine::Node* row = m_SkillGOs[index];
        SetActive(row, true);
        SetText("NameText", preview->skillName.skill[index], row);
        SetText("EffectText", entry(preview->skillDes.skill, index), row);
        SetIcon("Icon", EIconType::Skill, entry(preview->skillIcon.skill, index), row);
    }
}

}  // namespace VurHotfixRunTime
