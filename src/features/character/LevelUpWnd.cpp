#include "features/character/LevelUpWnd.h"

#include "engine/RectTransform.h"
#include "features/character/CharacterDataController.h"
#include "features/skills/SkillController.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<LevelUpWnd, WindowBase>();
const SampleWindow<LevelUpWnd> sSample{[] {
    Game::Get<CharacterDataController>().LastLevel = 12;
    Game::WindowsMgr().ShowWindow<LevelUpWnd>();
}};

constexpr float kShown = 2;  // seconds

// Returns whether the character has the skill, but no free place for it on the skill bar.
bool IsWaiting(int skill) {
    const auto& skills = Game::Get<SkillController>();
    return skills.Find(skill) && skills.PlaceOf(skill) < 0;
}

}  // namespace

void LevelUpWnd::AfterInit() {
    mSkills.Use(Find("Skills"));
    RegisterEventClick("Bg", [this] { Close(); });
}

void LevelUpWnd::AfterShow() {
    mPassTime = 0;
    auto& mine = Game::Get<CharacterDataController>();
    SetIcon("HeadIcon", EIconType::Unit, mine.UnitBase() ? mine.UnitBase()->Icon : "");
    ShowLevel("past", mine.LastLevel);
    ShowLevel("now", mine.Level());
    SetText("level", mine.Level());
    ShowSkills(mine.LastLevel < mine.Level() ? mine.LastLevel + 1 : mine.Level(), mine.Level());
    mine.LastLevel = mine.Level();
}

// Shows the skills of all levels that were reached at once; only the last three if there are more.
void LevelUpWnd::ShowSkills(int first, int last) {
    constexpr size_t kMost = 3;
    std::vector<const SkillBase*> skills;
    const auto& mine = Game::Get<CharacterDataController>();
    for (int level = first; level <= last; ++level) {
        const auto* row = PlayerAttributeBaseManager::instance().Find(mine.UnitID(), level);
        if (!row) break;  // the table ends at the highest level, whatever the server says
        if (row->skillOpen < 1) continue;
        const SkillBase* skill = SkillBaseManager::instance().Find(row->skillOpen);
        if (!skill)
            Logger::LogErrorFormat("SkillBaseManager null ID:{0}", row->skillOpen);
        else if (skill->specialOrNot != 1 || !mine.IsTransfer())  // in later lives, leaves out special skills
            skills.push_back(skill);
    }
    if (skills.size() > kMost) skills.erase(skills.begin(), skills.end() - kMost);
    SetActive("SkillText", !skills.empty());
    mSkills.Fill(skills, [this](engine::Node* place, const SkillBase& skill) {
        SetIcon("SkillIcon", EIconType::Skill, skill.Icon, place);
        SetText("SkillName", skill.Name, place);
        SetActive("Waiting", IsWaiting(skill.ID), place);
    });
    constexpr float kWithout = 270, kFirst = 80, kEach = 76;  // heights: empty board, first skill, each further skill
    const float more = skills.empty() ? 0 : kFirst + kEach * static_cast<float>(skills.size() - 1);
    auto *board = Find("CC")->Rect(), *text = Find("SkillText")->Rect();
    board->SetSizeDelta({board->SizeDelta().x, kWithout + more});
    text->SetSizeDelta({text->SizeDelta().x, more + 4});
}

void LevelUpWnd::ShowLevel(const char* row, int level) {
    const auto* values =
        PlayerAttributeBaseManager::instance().Find(Game::Get<CharacterDataController>().UnitID(), level);
    if (!values) return;
    engine::Node* node = Find(row);
    SetText("1", values->Hp, node);
    SetText("2", engine::Format("{0}-{1}", values->MixAttack, values->MaxAttack), node);
    SetText("3", values->Precision, node);
    SetText("4", values->Def, node);
}

void LevelUpWnd::Update(float deltaTime) {
    mPassTime += deltaTime;
    if (mPassTime >= kShown) Close();
}

}  // namespace VurHotfixRunTime
