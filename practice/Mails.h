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

}  // namespace practice
