#pragma once
#include <string_view>

namespace VurHotfixRunTime {

// Tells a window that the player asked for from one that opens by itself: one of these lives while a click is handled.
// Whoever answers a touch later or elsewhere makes one for that time.
class PlayerAsks {
public:
    PlayerAsks() { ++sAsking; }
    ~PlayerAsks() { --sAsking; }
    PlayerAsks(const PlayerAsks&) = delete;
    PlayerAsks& operator=(const PlayerAsks&) = delete;

    // Pending, and a short line for the player if it was he who asked: no touch goes without an answer.
    static void Miss(std::string_view operation);

private:
    static inline int sAsking = 0;
};

}  // namespace VurHotfixRunTime
