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

}  // namespace practice
