#pragma once

// Events about the character's skills.
namespace VurHotfixRunTime::skillWndEvent {

struct AddSkillSlot {
    int SkillID;
    int UseType;  // the bar: 0 for fights, 1 for camps
};
struct DelSkillSlot {};
struct SkillTraining {};  // a skill's level or experience, or the timed training, has changed
struct SkillInfo {};      // all skills were received, or one has turned into another

}  // namespace VurHotfixRunTime::skillWndEvent
