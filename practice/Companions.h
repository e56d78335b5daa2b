#pragma once
#include "practice/Goods.h"
#include "practice/Player.h"

namespace Msg {
struct RetinueData;
struct Slot;
}  // namespace Msg

namespace practice {

// Adds a follower or pet of this kind; in place of a second one the player receives keepsakes.
Received AddFollower(Player& player, int unit);
Received AddPet(Player& player, int kind);
// Adds a follower whom the player has won over himself: this counts for tasks.
Received HireFollower(Player& player, int unit);
// Asks the player which follower he wants, if the item invites one of several; his choice uses the item up. False for
// any other item.
bool OfferFollowers(Player& player, int itemId);

// Raises the loyalty of the pets that go along, up to a limit for each day.
void PetsLike(Player& player);

// Adds experience to a follower; he rises as far as his limit.
void AddFollowerExperience(Player& player, Msg::RetinueData& follower, int64_t experience);

// Adds experience to all followers in the player's line-up.
void AddCompanionsExperience(Player& player, int64_t experience);

// Sets a follower's pressure, and the state of his breakdown, or 0. A breakdown ends when the follower is calm again.
void FollowerFeels(Player& player, Msg::RetinueData& follower, uint32_t pressure, int breakdown);

// Tells that a piece on a follower's body has changed; a slot without an item is bare.
void FollowerWears(Player& player, Msg::RetinueData& follower, const std::shared_ptr<Msg::Slot>& slot);

}  // namespace practice
