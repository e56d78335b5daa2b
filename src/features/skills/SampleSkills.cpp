// Fills the skill hall with a soldier's skills, to look at without a server.
#include "features/skills/FightSkillWnd.h"
#include "features/skills/SkillWnd_CampSkill.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Skill.h"
#include "protocol/SkillCommands.h"
#include "protocol/Units.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sSkills{[] {
    ReceiveCommand<L2C_SkillOpenNotify>([](auto& push) {
        push.Skill = std::make_shared<Msg::CharacterSkill>();
        for (const int id : {101001, 101002, 101003, 101004, 101005, 101006, 101011, 101012, 101013}) {
            Msg::SkillData& skill = Records::Add(push.Skill->SkillInfo);
            skill.SkillId = id;
            skill.Level = 1;
            skill.Exp = id % 7 * 12;
            skill.IsOpen = id != 101006 && id != 101013;
        }
        for (int place = 0; place < 3; ++place) {
            Msg::SkillSlot& slot = Records::Add(push.Skill->BattleSlot);
            slot.SkillId = 101001 + place;
            slot.Slot = place;
        }
        Records::Add(push.Skill->CampSlot).SkillId = 101011;
    });
}};

const SampleWindow<FightSkillWnd> sFight{[] { return OpenWindow("BuildingWnd", 3, 0); }};
const SampleWindow<SkillWnd_CampSkill> sCamp{[] { return OpenWindow("BuildingWnd", 3, 1); }};

}  // namespace

}  // namespace VurHotfixRunTime
