#pragma once
#include "framework/Provided.h"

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
    // Has a feature above do something, if it is there.
    template <class... A>
    static void Do(const Provided<void(A...)>& request, std::type_identity_t<A>... values) {
        if (const char* missing = request.Missing())
            Miss(missing);
        else
            request(values...);
    }

private:
    static inline int sAsking = 0;
};

}  // namespace VurHotfixRunTime
