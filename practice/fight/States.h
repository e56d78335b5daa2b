#pragma once
#include "practice/fight/Fight.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "rules/StateKind.h"

namespace practice {

// States that lie on units: rows of BuffBase. Functions that return reports change the unit, and report to clients how
// they have changed it.
using StateReport = std::shared_ptr<Msg::BuffReport>;
using StateReports = std::vector<StateReport>;

using VurHotfixRunTime::StateKind;

StateReport AddState(Msg::BattleUnitData& unit, int buff);  // a state that the unit has begins anew; null: no such row
StateReports EndState(Msg::BattleUnitData& unit, StateKind kind);
StateReports Recover(Msg::BattleUnitData& unit);  // ends death's door and hunger once their reasons are gone
StateReports Suffer(Msg::BattleUnitData& unit);   // the effects of all states at the start of a round
// Takes a round off all states but those in `young`. After the fight's last round, all states that count rounds end.
StateReports CountRound(Msg::BattleUnitData& unit, bool isLast, const std::set<int64_t>& young);
bool HasState(const Msg::BattleUnitData& unit, StateKind kind);
// Lays a harmful state on a unit. If the unit resists, the report says that it missed.
StateReport InflictState(Msg::BattleUnitData& unit, int buff);
// Returns whether a unit survives a deadly blow. Monsters never do. A hero's first such blow brings him to death's
// door, where only luck saves him from the next.
bool TryToSurvive(Msg::BattleUnitData& unit, StateReports& reports);
// Raises the unit's pressure by a fright.
StateReports Frighten(Msg::BattleUnitData& unit, int amount);
// Applies an effect that is over at once, without a state that stays, and reports it.
StateReport ApplyEffect(Msg::BattleUnitData& unit, StateKind kind, Msg::EAttributeType type, int amount);
// Items are rows of ItemBase. UseItem gives a unit the states of an item; HasEffect says whether there are any.
bool HasEffect(int item);
StateReports UseItem(Msg::BattleUnitData& unit, int item);
int Strength(int buff);                                          // the first figure in the state's row
int Strongest(const Msg::BattleUnitData& unit, StateKind kind);  // greatest Strength of its states of this kind, or 0
// Returns an attribute's value with all states that strengthen or weaken it.
int WithStates(const Msg::BattleUnitData& unit, Msg::EAttributeType type, int value);

// Changes health, pressure or satiation, within their bounds.
std::shared_ptr<Msg::AlterValue> Alter(Msg::BattleUnitData& unit, Msg::EAttributeType type, int amount);

}  // namespace practice
