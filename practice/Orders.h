#pragma once
#include "practice/Player.h"

namespace practice {

// What a journey makes happen to everybody who plays: "server fight", "server run:1001".
//
//   const Order sRun("run", [](Player& player, int battle) { ... });
struct Order {
    using Call = std::function<void(Player&, int number)>;
    static std::map<std::string, Call, std::less<>>& All() {
        static std::map<std::string, Call, std::less<>> orders;
        return orders;
    }
    Order(const char* name, Call call) { All()[name] = std::move(call); }
};

}  // namespace practice
