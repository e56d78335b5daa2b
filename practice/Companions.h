#pragma once
#include "practice/Goods.h"
#include "practice/Player.h"

namespace Msg {
struct RetinueData;
struct Slot;
}  // namespace Msg

namespace practice {

// A new follower or pet of this kind; in place of a second one the player receives keepsakes.
Received AddFollower(Player& player, int unit);
Received AddPet(Player& player, int kind);
// The same, for one whom the player has won over himself.
Received HireFollower(Player& player, int unit);
// An invitation that several followers would follow asks whom the player wants; it is used up by his choice. False for
// any other item.
bool OfferFollowers(Player& player, int itemId);

// The master has done something good: the pets that go along grow fonder, so much a day.
void PetsLike(Player& player);

// What a follower has learnt, as far as his limit lets him rise.
void AddFollowerExperience(Player& player, Msg::RetinueData& follower, int64_t experience);

// Those in the line-up learn what their master learns on his way.
void AddCompanionsExperience(Player& player, int64_t experience);

// Runs wear him out, a rest in the tavern relieves him. The state of his breakdown, or 0, ends when he is calm again.
void FollowerFeels(Player& player, Msg::RetinueData& follower, uint32_t pressure, int breakdown);

// After a piece on a follower's body has changed; a slot without an item is bare.
void FollowerWears(Player& player, Msg::RetinueData& follower, const std::shared_ptr<Msg::Slot>& slot);

}  // namespace practice
