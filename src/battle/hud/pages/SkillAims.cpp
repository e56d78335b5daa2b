#include "battle/hud/pages/SkillAims.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

namespace {

void ShowMarks(engine::Node* marks, const char* name, int count, const std::vector<int32_t>& places) {
    for (int place = 1; place <= count; ++place)
        Utility::GameObj::SetActive(marks->Find(engine::Format(name, place)), std::ranges::count(places, place) > 0);
}

}  // namespace

void ShowAims(engine::Node* skillGoal, const SkillBase& skill) {
    if (!skillGoal) return;
    const char* const sides[]{"Self", "Enemy"};
    for (int camp = 0; camp < 2; ++camp) {
        engine::Node* side = skillGoal->Find(sides[camp]);
        if (!side) continue;
        side->SetActive(camp == skill.AimCamp);
        ShowMarks(side, "pos{0}", 4, skill.AimPos.Pos);
        ShowMarks(side, "Link{0}", 3, skill.aimSpecial.Data);
    }
}

}  // namespace VurHotfixRunTime
