#pragma once
#include "standard.h"

namespace ElementFramework {

// Limits what elements may do in one update of their host. Nodes can lead in circles within circles, and files come
// from outside: Spend throws when the steps are used up.
class Budget {
public:
    struct Spent : std::runtime_error {
        Spent() : runtime_error("too much for one frame") {}
    };

    // Lives for as long as an update runs; an update within another one shares its steps.
    class Update {
    public:
        Update() {
            if (sUpdates++ == 0) sLeft = kSteps;
        }
        ~Update() { --sUpdates; }
        Update(const Update&) = delete;
    };
    static void Spend(int steps) {
        if (sUpdates == 0) return;
        if (sLeft < steps) throw Spent();
        sLeft -= steps;
    }

private:
    static constexpr int kSteps = 200'000;  // some ten milliseconds
    static inline int sUpdates = 0, sLeft = 0;
};

}  // namespace ElementFramework
