#pragma once
#include "practice/Clock.h"
#include "practice/Player.h"
#include "protocol/Gossip.h"

namespace practice {

// Returns true once a day for each module. It is for features that begin something anew each day, but keep no midnight
// in their own state.
inline bool BeginNextDay(Player& player, int module) {
    return BeginNextDay(player.State<Msg::SystemRefreshTime>(module).NextUpdateTime);
}

// Counts the midnights since `midnight`, itself included, for rewards by letter: at most 30, the days a letter is kept.
inline int DaysOver(int64_t midnight) {
    constexpr int64_t kKept = 30;
    return Now() < midnight ? 0 : static_cast<int>(std::min((Now() - midnight) / kDay + 1, kKept));
}

}  // namespace practice
