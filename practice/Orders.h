#pragma once
#include "practice/Player.h"

namespace practice {

// An order makes something happen to everybody who plays. Journeys give it: "server fight:counter", "server run:1001".
//
//   const Order sRun("run", [](Player& player, int battle) { ... });      // or const std::string& what
struct Order {
    using Call = std::function<void(Player&, const std::string& what)>;
    static std::map<std::string, Call, std::less<>>& All() {
        static std::map<std::string, Call, std::less<>> orders;
        return orders;
    }
    template <class F>
    Order(const char* name, F call) {
        if constexpr (std::is_invocable_v<F, Player&, const std::string&>)
            All()[name] = call;
        else
            All()[name] = [call](Player& player, const std::string& number) {
                call(player, std::atoi(number.c_str()));
            };
    }
};

// Create an Ordered to carry out an order: as long as it exists, even a mute server (Whims.h) sends all messages.
class Ordered {
public:
    Ordered() { ++sOrders; }
    ~Ordered() { --sOrders; }
    Ordered(const Ordered&) = delete;
    static bool IsUnderWay() { return sOrders > 0; }

private:
    static inline int sOrders = 0;
};

}  // namespace practice
