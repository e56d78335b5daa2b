#include "ui/shared/Tips_ModelWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "framework/Registry.h"
#include "startup/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<Tips_ModelWnd, WindowBase>();

constexpr int kCards = 2;                         // the main type of the items shown here
constexpr int kFollowerCard = 15, kPetCard = 16;  // their sub types

}  // namespace

void Tips_ModelWnd::AfterInit() {
    m_UnitScaler = Find("Tips/UnitPreview/Scaler");
    m_PetScaler = Find("Tips/PetPreview/Scaler");
    m_Name = Find<engine::Text>("Tips/Skill/Text");
    m_SkillGOs.clear();
    if (const engine::Node* skills = Find("Tips/Skill"))
        for (size_t row = 1; row < skills->ChildCount(); ++row) m_SkillGOs.push_back(skills->Child(row));
    RegisterEventClick("Close", [this] { Close(); });
}

void Tips_ModelWnd::AfterShow() {
    DropModel();
    m_Name->SetText("");
    for (engine::Node* row : m_SkillGOs) SetActive(row, false);
    if (!m_ItemBase || m_ItemBase->mainType != kCards) return;
    const int key = std::atoi(m_ItemBase->num.c_str());  // what follows a "|" is another matter
    if (m_ItemBase->subType == kFollowerCard && !ShowUnit(key)) return;
    if (m_ItemBase->subType == kPetCard && !ShowPet(key)) return;
    ShowSkills(key);
}

bool Tips_ModelWnd::ShowUnit(int key) {
    const auto* unit = UnitBaseManager::instance().Find(key);
    if (!unit) {
        Logger::LogErrorFormat("can not find UnitBaseManager ID={0}", key);
        return false;
    }
    m_Name->SetText(unit->Name);
    m_Unit = CreateUnit(static_cast<uint32_t>(key), m_UnitScaler);
    return true;
}

bool Tips_ModelWnd::ShowPet(int key) {
    const auto* pet = PetBaseManager::instance().Find(key);
    if (!pet) {
        Logger::LogErrorFormat("can not find PetBaseManager ID={0}", key);
        return false;
    }
    m_Name->SetText(pet->PetName);
    m_PetAnim = CreatePet(key, 0, m_PetScaler);
    return true;
}

void Tips_ModelWnd::ShowSkills(int key) {
    const auto* preview = SkillPreviewBaseManager::instance().Find(key);
    if (!preview) {
        Logger::LogErrorFormat("can not find SkillPreviewBaseManager ID={0}", key);
        return;
    }
    const auto entry = [](const std::vector<std::string>& texts, size_t index) {
        return index < texts.size() ? texts[index] : std::string();
    };
    const size_t count = std::min(preview->skillName.skill.size(), m_SkillGOs.size());
    for (size_t index = 0; index < count; ++index) {
        engine::Node* row = m_SkillGOs[index];
        SetActive(row, true);
        SetText("NameText", preview->skillName.skill[index], row);
        SetText("EffectText", entry(preview->skillDes.skill, index), row);
        SetIcon("Icon", EIconType::Skill, entry(preview->skillIcon.skill, index), row);
    }
}

void Tips_ModelWnd::DropModel() {
    if (m_Unit) DestroyUnit(std::exchange(m_Unit, nullptr));
    if (m_PetAnim) DestroyPet(std::exchange(m_PetAnim, nullptr));
}

void Tips_ModelWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    m_Unit = m_PetAnim = nullptr;
}

}  // namespace VurHotfixRunTime
