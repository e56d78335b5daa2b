#pragma once
#include "practice/Goods.h"

namespace practice {

// A row of MailBase with what its text leaves open, and what comes with it.
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached);
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const std::vector<Goods>& attached);
// As many letters as it takes: one is only opened when there is room for all that it holds.
void SendInParts(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached);
// As a letter brings them: equipment is made when it is opened.
Received Attached(const std::vector<Goods>& goods);

// What a player had reached and not taken when an event ended. It comes by letter, equal goods together. Who sends it
// marks it as taken, goals before the rewards that they open, and does so before the event begins anew:
//
//   Leftovers left(player);
//   for (const auto& goal : info.Goals)
//       if (goal->State == Done) left.Add(Take(info, *goal));
//   left.Send("积分活动");
class Leftovers {
public:
    explicit Leftovers(Player& player) : mPlayer(player) {}
    void Add(int reward);  // a row of RewardBase
    void Add(const std::vector<Goods>& goods);
    void Send(const std::string& event) const;
    void SendAs(int row, const std::vector<std::string>& arguments) const;  // another letter than that of events

private:
    Player& mPlayer;
    std::map<int32_t, int64_t> mCounts;  // by item
};

}  // namespace practice
