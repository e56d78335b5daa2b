#pragma once
#include "practice/fight/States.h"
#include "practice/run/Run.h"

namespace practice {

// Things on the way that are more than an enemy or a crate: votes, trials, dials, gifts, a merchant, ways on.

// Fills in what the players see of a thing: its questions, goods or gifts.
void Ask(Player& player, Run& run, const Msg::MapObjectData& object, Msg::L2C_NoticeTriggerMapObj& notice);

// Carries out a player's choice. Returns the thing's result; null: it comes later, or the thing stays.
std::shared_ptr<Msg::MapObjResult> Decide(Player& player, Run& run, Msg::MapObjectData& object,
                                          const Msg::C2L_ClearupMapObj& request);

// Results of a thing: goods go to the player, all else to the party. A journey may have ordered another result.
enum class Gain { Nothing, Items, Buffs, Fright };  // the first three as in MapObjResult::ResultType
std::shared_ptr<Msg::MapObjResult> Bring(Player& player, Run& run, Gain gain);
// Copes with a trap or rubble: uses up a tool against it that somebody carries, and brings goods. Brings `without` if
// nobody has such a tool.
std::shared_ptr<Msg::MapObjResult> Cope(Player& player, Run& run, const Msg::MapObjectData& thing, Gain without);

// Gives some of the goods that the battle promises, and, one time in `pieces`, a piece of equipment.
Received FindSome(Player& player, Run& run, int pieces = 4, int luck = 1);

// Gives everybody in the party a state, a row of BuffBase, for the rest of the way.
StateReports Bless(const Run& run, int buff);

// Returns the skills that the character can use in a camp.
std::vector<std::shared_ptr<Msg::SkillData>> CampSkills(Player& player);

// Draws `count` different numbers below `of`, in any order.
std::vector<int> Draw(size_t of, size_t count);

// Returns the kind of thing that a journey has ordered, once; else `found`. Kinds are rows of SceneObjectBase.
int NextKind(int found);

}  // namespace practice
