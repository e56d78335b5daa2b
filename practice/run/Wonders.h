#pragma once
#include "practice/fight/States.h"
#include "practice/run/Run.h"

namespace practice {

// Things on the way that are more than an enemy or a crate: votes, trials, dials, gifts, a merchant, ways on.

// What the players are shown of it: questions, goods, gifts.
void Ask(Player& player, Run& run, const Msg::MapObjectData& object, Msg::L2C_NoticeTriggerMapObj& notice);

// What they decided. None: there is more to come, or the thing stays; else what it has brought.
std::shared_ptr<Msg::MapObjResult> Decide(Player& player, Run& run, Msg::MapObjectData& object,
                                          const Msg::C2L_ClearupMapObj& request);

// What a thing brings, unless a journey has asked for something else: goods are the player's, all else is everybody's.
enum class Gain { Nothing, Items, Buffs, Fright };  // the first three as in MapObjResult::ResultType
std::shared_ptr<Msg::MapObjResult> Bring(Player& player, Run& run, Gain gain);
// The same for who is unlucky, or has nothing but his hands: what somebody carries for such a thing is used up, and it
// brings goods after all.
std::shared_ptr<Msg::MapObjResult> Cope(Player& player, Run& run, const Msg::MapObjectData& thing, Gain without);

// Some of what the battle promises, and a piece of equipment one time in so many.
Received FindSome(Player& player, Run& run, int pieces = 4, int luck = 1);

// Everybody receives a row of BuffBase, for the rest of the way.
StateReports Bless(const Run& run, int buff);

// What the character can do for others in a camp.
std::vector<std::shared_ptr<Msg::SkillData>> CampSkills(Player& player);

// So many of what there is, by their places and in any order.
std::vector<int> Draw(size_t of, size_t count);

// The kind that a journey has asked for, once; else the one that chance has found. Rows of SceneObjectBase.
int NextKind(int found);

}  // namespace practice
