#pragma once
#include "standard.h"

namespace Msg {
struct RetinueData;
}

namespace VurHotfixRunTime {

// What becomes of a follower's growth when he gives it to another one: the page shows it, and the practice server does
// it in the same way.
namespace Inheritance {

enum Payment { Gold, Props };  // as requests name it

struct Goods {
    int id;
    int64_t count;
};

// Percents of what is passed on and given back. Cards: monthly, weekly, second monthly, for ever.
int Share(Payment payment, const std::array<bool, 4>& cards);
int64_t Experience(const Msg::RetinueData& giver, int share);
// As far as the tables go, whatever the receiver's limit is.
int LevelAfter(const Msg::RetinueData& receiver, const Msg::RetinueData& giver, int share);
// What was spent on the giver's weapon and skills, each thing once.
std::vector<Goods> Returned(const Msg::RetinueData& giver, int share);
Goods Price(const Msg::RetinueData& giver, Payment payment);  // id 0: the tables know none

}  // namespace Inheritance

}  // namespace VurHotfixRunTime
