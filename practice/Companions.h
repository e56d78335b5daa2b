#pragma once
#include "practice/Goods.h"
#include "practice/Player.h"

namespace Msg {
struct RetinueData;
struct Slot;
}  // namespace Msg

namespace practice {

// Adds a follower or a pet. If the player has one of this kind already, gives him items instead, and returns them.
Received AddFollower(Player& player, int unit);
Received AddPet(Player& player, int kind);
// Adds a follower as AddFollower does; a new one counts for the tasks that ask the player to hire.
Received HireFollower(Player& player, int unit);
// Asks the player which follower he wants, if the item invites one of several. The item is used up when he has chosen.
// Returns false if it is any other item.
bool OfferFollowers(Player& player, int itemId);

// Raises the loyalty of the pets in the player's team, up to a limit for each day.
void RaisePetLoyalty(Player& player);

// Adds experience to a follower, and raises his level, at most to his limit.
void AddFollowerExperience(Player& player, Msg::RetinueData& follower, int64_t experience);

// Adds experience to all followers in the player's line-up.
void AddCompanionsExperience(Player& player, int64_t experience);

// Sets a follower's pressure and his breakdown, a row of BuffBase or 0. The breakdown ends when the follower is calm.
void FollowerFeels(Player& player, Msg::RetinueData& follower, uint32_t pressure, int breakdown);

// Tells the player what a follower now wears in this slot; without an item the slot is empty.
void FollowerWears(Player& player, Msg::RetinueData& follower, const std::shared_ptr<Msg::Slot>& slot);

}  // namespace practice
