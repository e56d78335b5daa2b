/*
 * Fills a details panel from the skill tables and, if there is one, the character's record of the
 * skill. Use must come first, since it stores the panel and ties the button to the caller's
 * handler; Show does nothing before that or for an unknown skill. Show reads the rows of the
 * present and the next level, and from them decides whether the part about the next level, the
 * button and the cost appear.
 */
#include "features/skills/SkillPanel.h"

#include "battle/hud/pages/SkillAims.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "features/skills/SkillCell.h"
#include "features/skills/SkillHelper.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Skills.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

void SkillPanel::Use(engine::Node* panel, std::function<void()> train) {
    mPanel = panel;
    mCost.Use(GameObj::Find(panel, "Cost"));
    PointerListener::SetClick(GameObj::Find(panel, "Button"), std::move(train));
}

// A text without words is hidden as a whole node, not left blank. A template that lacks the named
// text is accepted.
void SkillPanel::ShowOrHideText(const char* name, const std::string& words) {
    auto* text = GameObj::Find<engine::Text>(mPanel, name);
    if (!text) return;
    text->SetText(words);
    text->node()->SetActive(!words.empty());
}

void SkillPanel::Show(int skillID, const Msg::SkillData* skill, int taughtTo) {
    constexpr int kOpensAt = 586, kCooldown = 31007, kTaughtNoFurther = 150;
    const SkillBase* row = SkillBaseManager::instance().Find(skillID);
    if (!mPanel || !row) return;
    const bool isOpen = skill && skill->IsOpen;
    const int level = skill ? skill->Level : 0;
    const auto& levels = SkillAttributeBaseManager::instance();
    // A skill without a level is described as if it had level 1, so both pointers then lead to the
    // row of level 1. At level 3 they lead to levels 3 and 4; after the last level next is null.
    const auto *now = levels.Find(skillID, std::max(level, 1)), *next = levels.Find(skillID, level + 1);

    SetIcon(GameObj::Find<engine::Image>(mPanel, "Image_Icon"), EIconType::Skill, row->Icon);
    ShowAims(GameObj::Find(mPanel, "SkillGoal"), *row);
    ShowOrHideText("SkillName", row->Name);
    ShowOrHideText("SkillLevel", level > 0 ? engine::Format("Lv.{0}", level) : "");
    ShowOrHideText("SkillLimit", isOpen ? "" : CommonHelper::Format(kOpensAt, row->OpenLevel));
    ShowSkillExp(GameObj::Find(mPanel, "SkillExp"), skillID, level, skill ? skill->Exp : 0);

    const auto cooldown = [](const SkillAttributeBase* row) {
        return row && row->SkillCD > 0 ? CommonHelper::Format(kCooldown, row->SkillCD) : "";
    };
    ShowOrHideText("SkillInfo", now ? SkillHelper::GetSkillDes(skillID, now->Level) : "");
    ShowOrHideText("Cooldown", cooldown(now));
    // hasNext asks whether the tables know a further level, canRise also whether it may be reached
    // here. With level 5, a row for 6 and taughtTo 5, the first is true and the second false.
    const bool hasNext = isOpen && level > 0 && now && next, canRise = hasNext && level < taughtTo;
    // Must come after ShowSkillExp, which has just filled the same bar and text: at the limit a
    // full bar and a notice take the place of the experience.
    if (hasNext && !canRise) {
        engine::Node* exp = GameObj::Find(mPanel, "SkillExp");
        ShowRatio(exp ? exp->Get<engine::Slider>() : nullptr, 1, 1);
        if (auto* text = GameObj::Find<engine::Text>(exp, "Text"))
            text->SetText(CommonHelper::GetTranslate(kTaughtNoFurther));
    }
    GameObj::SetActive(GameObj::Find(mPanel, "NextCaption"), canRise);
    ShowOrHideText("NextInfo", canRise ? SkillHelper::GetSkillDes(skillID, level + 1) : "");
    ShowOrHideText("NextCooldown", cooldown(next));
    GameObj::SetActive(GameObj::Find(mPanel, "Button"), canRise);
    // canRise includes the test of now, so the row can be read here; otherwise the cost line gets
    // item 0 and amount 0.
    mCost.Show(canRise ? now->tariningCost.ID : 0, canRise ? now->tariningCost.Num : 0);
}

}  // namespace VurHotfixRunTime
