#pragma once
#include "practice/Session.h"

namespace Msg {
struct ItemData;
}

namespace practice {

struct Goods {
    int32_t id = 0;  // row of ItemBase
    int64_t count = 0;
};
using Received = std::vector<std::shared_ptr<Msg::ItemData>>;  // as reward windows show it

// Whatever it is: money, stamina, experience, a piece for a bag, a pack or a mere count. The client is told. What finds
// no room comes by mail.
Received Give(Session& session, const std::vector<Goods>& goods);
// A row of RewardBase, with what it holds for the character's class.
Received GiveReward(Session& session, int reward);
std::vector<Goods> RewardOf(Session& session, int reward);

int64_t Owned(Session& session, int id);
// All of it, or nothing and false.
bool Take(Session& session, const std::vector<Goods>& goods);

}  // namespace practice
