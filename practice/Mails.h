#pragma once
#include "practice/Goods.h"

namespace practice {

// Sends a letter: a row of MailBase, the words for {0}, {1} and so on in its text, and the attached goods.
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached);
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const std::vector<Goods>& attached);
// Sends goods in several letters: a letter is only opened when there is room for all that it holds.
void SendInParts(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached);
// Returns goods as a letter holds them: equipment is made when the letter is opened.
Received Attached(const std::vector<Goods>& goods);

// Rewards that a player had reached and not taken when an event ended. They come by letter, equal goods together. Mark
// them as taken, goals before the rewards that they unlock, and send them before the event begins anew:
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
    void SendAs(int row, const std::vector<std::string>& arguments) const;  // sends the goods with this row of MailBase

private:
    Player& mPlayer;
    std::map<int32_t, int64_t> mCounts;  // how many of each item
};

}  // namespace practice
