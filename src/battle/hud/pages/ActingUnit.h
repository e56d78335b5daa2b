#pragma once
#include "standard.h"

struct SkillBase;

namespace Msg {
struct BattleUnitData;
struct SkillData;
struct UnitAttr;
}  // namespace Msg

// Tells which unit the pages of a run and its fights show, and how it is.
namespace VurHotfixRunTime {

struct FightMode;

// Returns the unit that is to act in the fight, else the player's own character; null before a run began.
std::shared_ptr<const Msg::BattleUnitData> ActingUnit();
// Returns the unit's name; servers leave out names that stand in the tables.
std::string NameOf(const Msg::BattleUnitData& unit);
// Returns the attributes that the player sees. In a round the unit on the screen changes first, its record at the end.
Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit);

// StateOf says whether the unit can use a skill now, or between fights whether any uses are left. Row: the skill's.
enum class ESkillState { Ready, Resting, UsedUp, NobodyNear, Calm };
ESkillState StateOf(const Msg::BattleUnitData& unit, const Msg::SkillData& skill, const SkillBase& row,
                    const FightMode& mode);

}  // namespace VurHotfixRunTime
