#pragma once
#include "standard.h"

struct SkillBase;

namespace Msg {
struct BattleUnitData;
struct SkillData;
struct UnitAttr;
}  // namespace Msg

// Whom the pages of a run and its fights show.
namespace VurHotfixRunTime {

struct FightMode;

// Who is to act in the fight, else the player's own character; none before a run began.
std::shared_ptr<const Msg::BattleUnitData> ActingUnit();
// Servers leave out the names that stand in the tables.
std::string NameOf(const Msg::BattleUnitData& unit);
// How it fares as the player sees it: a round changes its figure blow by blow, its record only at the end.
Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit);

// Whether it can use a skill now; between fights what is left of it. Row: the skill's own.
enum class ESkillState { Ready, Resting, UsedUp, NobodyNear, Calm };
ESkillState StateOf(const Msg::BattleUnitData& unit, const Msg::SkillData& skill, const SkillBase& row,
                    const FightMode& mode);

}  // namespace VurHotfixRunTime
