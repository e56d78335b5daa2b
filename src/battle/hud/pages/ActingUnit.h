#pragma once
#include "standard.h"

struct SkillBase;

namespace Msg {
struct BattleUnitData;
struct SkillData;
struct UnitAttr;
}  // namespace Msg

// Functions for the unit that the pages of a run and its fights show: its name, attributes and skill states.
namespace VurHotfixRunTime {

struct FightMode;

// Returns the unit that is to act in the fight; before it, the player's own character if he walks about, else null.
std::shared_ptr<const Msg::BattleUnitData> ActingUnit();
// Returns the unit's name, from the tables if the server has left it out.
std::string NameOf(const Msg::BattleUnitData& unit);
// Returns the attributes of the unit's figure, which change during a round. Returns those of the record if there is no
// figure, or if it only stands about, like people before the world's boss: such figures have no attributes.
Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit);

// Says whether a unit can use a skill, or why not: it rests, has no uses left, no target or too little pressure.
enum class ESkillState { Ready, Resting, UsedUp, NobodyNear, Calm };
ESkillState StateOf(const Msg::BattleUnitData& unit, const Msg::SkillData& skill, const SkillBase& row,
                    const FightMode& mode);

}  // namespace VurHotfixRunTime
