#pragma once
#include "practice/fight/States.h"
#include "practice/run/Run.h"

namespace practice {

// Map objects other than enemies and crates: votes, attribute tests, dials, gifts, merchants, ways to other rooms.

// Fills in what the players see of a map object: its question, goods or gifts.
void Ask(Player& player, Run& run, const Msg::MapObjectData& object, Msg::L2C_NoticeTriggerMapObj& notice);

// Carries out a player's choice at a map object. Returns its result; null: the result comes later, or the object stays.
std::shared_ptr<Msg::MapObjResult> CarryOutChoice(Player& player, Run& run, Msg::MapObjectData& object,
                                                  const Msg::C2L_ClearupMapObj& request);

// What GiveGain gives: items to the player, states or a fright to the party. A journey may have ordered another result.
enum class Gain { Nothing, Items, Buffs, Fright };  // the first three as in MapObjResult::ResultType
std::shared_ptr<Msg::MapObjResult> GiveGain(Player& player, Run& run, Gain gain);
// Clears a trap or rubble: uses up the right tool out of a player's pack, and gives items. Gives `without` if nobody
// has that tool.
std::shared_ptr<Msg::MapObjResult> ClearObstacle(Player& player, Run& run, const Msg::MapObjectData& thing,
                                                 Gain without);

// Gives some of the goods that the battle promises, and, one time in `pieces`, a piece of equipment.
Received FindSome(Player& player, Run& run, int pieces = 4, int luck = 1);

// Lays a state, a row of BuffBase, on every unit of the party, for the rest of the run.
StateReports Bless(const Run& run, int buff);

// Returns the skills that the character can use in a camp.
std::vector<std::shared_ptr<Msg::SkillData>> CampSkills(Player& player);

// Draws `count` different numbers below `of`, in any order.
std::vector<int> DrawNumbers(size_t of, size_t count);

// Returns the kind of map object that a journey has ordered, once; else `found`. Kinds are rows of SceneObjectBase.
int OrderedKindOr(int found);

}  // namespace practice
