#pragma once
#include "standard.h"

namespace Msg {
struct RetinueData;
}

namespace VurHotfixRunTime {

// Reckons what becomes of a follower's growth when it is given to another follower. The page shows it, and the practice
// server does the same.
namespace Inheritance {

enum Payment { Gold, Props };  // numbers as requests name them

struct Goods {
    int id;
    int64_t count;
};

// Returns the percentage that is passed on and given back. Cards: monthly, weekly, second monthly, for ever.
int Share(Payment payment, const std::array<bool, 4>& cards);
int64_t Experience(const Msg::RetinueData& giver, int share);
// Returns the receiver's new level: as far as the tables go, whatever his limit is.
int LevelAfter(const Msg::RetinueData& receiver, const Msg::RetinueData& giver, int share);
// Returns what comes back of the items spent on the giver's weapon and skills, each item once.
std::vector<Goods> Returned(const Msg::RetinueData& giver, int share);
Goods Price(const Msg::RetinueData& giver, Payment payment);  // id 0: the tables have no price

}  // namespace Inheritance

}  // namespace VurHotfixRunTime
