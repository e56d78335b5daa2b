#pragma once
#include "practice/Clock.h"
#include "practice/Player.h"
#include "protocol/Gossip.h"

namespace practice {

// True once a day for each module. What begins anew every day, and has no midnight of its own in its state, asks
// whenever it is needed.
inline bool IsNewDay(Player& player, int module) {
    return IsOver(player.State<Msg::SystemRefreshTime>(module).NextUpdateTime);
}

// How many midnights are over since this one was next, as far back as letters are kept. Who was away has one for each.
inline int DaysOver(int64_t midnight) {
    constexpr int64_t kKept = 30;
    return Now() < midnight ? 0 : static_cast<int>(std::min((Now() - midnight) / kDay + 1, kKept));
}

}  // namespace practice
