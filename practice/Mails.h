#pragma once
#include "practice/Goods.h"

namespace practice {

// A row of MailBase with what its text leaves open, and what comes with it.
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const Received& attached);
void SendMail(Player& player, int row, const std::vector<std::string>& arguments, const std::vector<Goods>& attached);

}  // namespace practice
