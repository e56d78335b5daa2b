#include "features/skills/SkillCell.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Skills.h"
#include "ui/pictures/IconOwner.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

void ShowSkillExp(engine::Node* bar, int skillID, int level, int exp) {
    constexpr int kFull = 355;
    const auto& levels = SkillAttributeBaseManager::instance();
    const auto* row = levels.Find(skillID, level);
    auto* text = GameObj::Find<engine::Text>(bar, "Text");
    auto* slider = bar ? bar->Get<engine::Slider>() : nullptr;
    if (level >= 1 && (!row || row->skillExp <= 0 || !levels.Find(skillID, level + 1))) {
        ShowRatio(slider, 1, 1);
        if (text) text->SetText(CommonHelper::GetTranslate(kFull));
    } else {
        const int needed = row ? row->skillExp : 0;
        ShowRatio(slider, std::min(exp, needed), needed, text);  // exp may be more than the level needs
        if (text && level < 1) text->SetText("");
    }
}

void ShowSkillCell(IconOwner& icons, engine::Node* cell, int skillID, const Msg::SkillData* skill) {
    constexpr int kOpensAt = 586;
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    if (!row) return;
    const bool isOpen = skill && skill->IsOpen;
    const int level = skill ? skill->Level : 0;
    auto* icon = GameObj::Find<engine::Image>(cell, "Image_Icon");
    icons.SetIcon(icon, EIconType::Skill, row->Icon);
    UIHelper::GreyImage(icon, !isOpen);
    const auto say = [cell](const char* name, const std::string& words) {
        if (auto* text = GameObj::Find<engine::Text>(cell, name)) text->SetText(words);
    };
    say("Text_Name", row->Name);
    say("Text_Level", isOpen && level > 0 ? engine::Format("Lv.{0}", level) : "");
    say("LockLevel", isOpen ? "" : CommonHelper::Format(kOpensAt, row->OpenLevel));
    GameObj::SetActive(GameObj::Find(cell, "Lock"), !isOpen);
    if (engine::Node* exp = GameObj::Find(cell, "Exp")) {
        exp->SetActive(isOpen);
        ShowSkillExp(exp, skillID, level, skill ? skill->Exp : 0);
    }
}

}  // namespace VurHotfixRunTime
