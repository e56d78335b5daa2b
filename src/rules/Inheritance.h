#pragma once
#include "rules/ItemPairs.h"

namespace Msg {
struct RetinueData;
}

namespace VurHotfixRunTime {

// Calculates what is left of a follower's growth when it is given to another follower. The page shows it, and the
// practice server does the same.
namespace Inheritance {

enum Payment { Gold, Props };  // numbered as in requests

// Returns the percentage passed on and given back. cards: which are active: monthly, weekly, second monthly, lifelong.
int Share(Payment payment, const std::array<bool, 4>& cards);
int64_t Experience(const Msg::RetinueData& giver, int share);
// Returns the receiver's new level, which may exceed his level limit.
int LevelAfter(const Msg::RetinueData& receiver, const Msg::RetinueData& giver, int share);
// Returns the items that the player gets back of those spent on the giver's weapon and skills, each item once.
std::vector<ItemPair> Returned(const Msg::RetinueData& giver, int share);
ItemPair Price(const Msg::RetinueData& giver, Payment payment);  // id 0: the tables have no price

}  // namespace Inheritance

}  // namespace VurHotfixRunTime
