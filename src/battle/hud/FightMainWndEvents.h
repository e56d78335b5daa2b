#pragma once
#include "standard.h"

struct SkillBase;

// Events for what the player picks on the pages of a fight's main window.
namespace VurHotfixRunTime {

namespace FightMainSkillWndEvent {
struct SelectSkillEvent {
    const SkillBase* SelectedSkill;
};
}  // namespace FightMainSkillWndEvent

namespace FightMainBagWndEvent {
struct SelectItemEvent {
    int SlotIndex;  // the item's slot in the pack
};
}  // namespace FightMainBagWndEvent

}  // namespace VurHotfixRunTime
