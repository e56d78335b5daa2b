#include "features/character/LevelUpWnd.h"

#include "engine/RectTransform.h"
#include "features/character/CharacterDataController.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<LevelUpWnd, WindowBase>();
const SampleWindow<LevelUpWnd> sSample{[] {
    Game::Get<CharacterDataController>().LastLevel = 45;
    Game::WindowsMgr().ShowWindow<LevelUpWnd>();
}};

constexpr float kShown = 2;  // seconds

}  // namespace

void LevelUpWnd::AfterInit() {
    RegisterEventClick("Bg", [this] { Close(); });
}

void LevelUpWnd::AfterShow() {
    mPassTime = 0;
    auto& mine = Game::Get<CharacterDataController>();
    SetIcon("HeadIcon", EIconType::Unit, mine.UnitBase() ? mine.UnitBase()->Icon : "");
    ShowLevel("past", mine.LastLevel);
    ShowLevel("now", mine.Level());
    SetText("level", mine.Level());
    mine.LastLevel = mine.Level();

    const PlayerAttributeBase* level = mine.PlayerAttrBase();
    const int opened = level ? level->skillOpen : 0;
    const SkillBase* skill = SkillBaseManager::instance().Find(opened);
    if (opened > 0 && !skill) Logger::LogErrorFormat("SkillBaseManager null ID:{0}", opened);
    SetActive("SkillText", skill != nullptr);
    constexpr float kWithSkill = 350, kWithout = 270;
    auto* board = Find("CC")->Rect();
    board->SetSizeDelta({board->SizeDelta().x, skill ? kWithSkill : kWithout});
    if (!skill) return;
    SetIcon("SkillIcon", EIconType::Skill, skill->Icon);
    SetText("SkillName", skill->Name);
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
