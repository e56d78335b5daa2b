#pragma once
#include "practice/fight/Fight.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "rules/StateKind.h"

namespace practice {

// What lies on a unit, and what it does to it: rows of BuffBase. Each of these changes the unit and says what is to be
// told of it.
using StateReport = std::shared_ptr<Msg::BuffReport>;
using StateReports = std::vector<StateReport>;

using VurHotfixRunTime::StateKind;

StateReport AddState(Msg::BattleUnitData& unit, int buff);  // again: it lasts longer; none for an unknown one
StateReports EndState(Msg::BattleUnitData& unit, StateKind kind);
StateReports Recover(Msg::BattleUnitData& unit);  // who is no longer dying or starving
StateReports Suffer(Msg::BattleUnitData& unit);   // at the start of a round
// At its end, which counts for all but these; after the last, what counts rounds ends.
StateReports Count(Msg::BattleUnitData& unit, bool isLast, const std::set<int64_t>& young);
bool Has(const Msg::BattleUnitData& unit, StateKind kind);
// Strong people shake off what would hurt them: then they are told to have missed it.
StateReport Strike(Msg::BattleUnitData& unit, int buff);
// Whoever is no monster falls only from death's door, and not always then.
bool Endures(Msg::BattleUnitData& unit, StateReports& reports);
// Fear grows.
StateReports Frighten(Msg::BattleUnitData& unit, int amount);
// Over at once: it is seen, and no state stays.
StateReport Sudden(Msg::BattleUnitData& unit, StateKind kind, Msg::EAttributeType type, int amount);
// What an item does to whom it is given: a row of ItemBase. Some are for other things than people.
bool DoesSomething(int item);
StateReports UseItem(Msg::BattleUnitData& unit, int item);
int Strength(int buff);                                          // its first figure
int Strongest(const Msg::BattleUnitData& unit, StateKind kind);  // of those on him; 0 without one
// An attribute with all that strengthens or weakens it.
int Altered(const Msg::BattleUnitData& unit, Msg::EAttributeType type, int value);

// Health, pressure or satiation, within their bounds.
std::shared_ptr<Msg::AlterValue> Alter(Msg::BattleUnitData& unit, Msg::EAttributeType type, int amount);

}  // namespace practice
