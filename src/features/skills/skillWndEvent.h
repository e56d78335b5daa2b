#pragma once

// What happens to the character's skills.
namespace VurHotfixRunTime::skillWndEvent {

struct AddSkillSlot {
    int SkillID;
    int UseType;  // of the bar: 0 fights, 1 camps
};
struct DelSkillSlot {};
struct SkillTraining {};  // its level, its experience or the timed training changed
struct SkillInfo {};      // the whole record is new

}  // namespace VurHotfixRunTime::skillWndEvent
