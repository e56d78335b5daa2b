#pragma once
#include "practice/Clock.h"
#include "practice/Player.h"
#include "protocol/Gossip.h"

namespace practice {

// True once a day for each module. Features ask it before they use what begins anew each day, if their state has no
// midnight of its own.
inline bool IsNewDay(Player& player, int module) {
    return IsOver(player.State<Msg::SystemRefreshTime>(module).NextUpdateTime);
}

// Returns how many midnights have passed, from this one on, as far back as letters are kept: each may bring a letter.
inline int DaysOver(int64_t midnight) {
    constexpr int64_t kKept = 30;
    return Now() < midnight ? 0 : static_cast<int>(std::min((Now() - midnight) / kDay + 1, kKept));
}

}  // namespace practice
