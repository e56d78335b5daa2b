/*
 * Fills the tip of a monster from two tables: the unit's row gives picture, name and description,
 * the row for monster and level gives the health. The base class does the closing and placing.
 */
#include "ui/tips/TipsMonsterWnd.h"

#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "framework/registry/Registry.h"
#include "tables/catalogue/Units.h"

namespace VurHotfixRunTime {

// Describes the window to the registry before main begins; no other code here uses the variable.
static const auto sType = Describe<TipsMonsterWnd, WindowBase>();

void TipsMonsterWnd::AfterInit() {
    // Finds the panel that PlaceBeside later works on without testing for null.
    TipsBase::AfterInit();
    engine::Node* adapt = Find("Adapt");
    mMonsterIcon = Find<engine::Image>("Icon", adapt);
    mMonsterName = Find<engine::Text>("NameText", adapt);
    mMonsterLevel = Find<engine::Text>("LevelText", adapt);
    mMonsterHp = Find<engine::Text>("HpText", adapt);
    mDesc = Find<engine::Text>("MonsterDesc", adapt);
}

void TipsMonsterWnd::SetTips(int monsterID, int level) {
    const auto* unit = UnitBaseManager::instance().Find(monsterID);
    const auto* attributes = MonsterAttributeBaseManager::instance().Find(monsterID, level);
    // Both rows must exist. Otherwise each field is emptied, so nothing of an earlier monster
    // stays.
    const bool isKnown = unit && attributes;
    SetIcon(mMonsterIcon, EIconType::Unit, isKnown ? unit->Icon : "");
    mMonsterName->SetText(isKnown ? unit->Name : "");
    mMonsterLevel->SetText(isKnown ? engine::Format("LV{0}", level) : "");
    mMonsterHp->SetText(isKnown ? std::to_string(attributes->Hp) : "");
    mDesc->SetText(isKnown ? unit->Introduce : "");
}

}  // namespace VurHotfixRunTime
