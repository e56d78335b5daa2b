#pragma once
#include "standard.h"

namespace ElementFramework {

// Limits how many steps elements may take in one update of their host: files come from outside, and their nodes may run
// in circles. Spend throws when the steps are used up.
class Budget {
public:
    struct Spent : std::runtime_error {
        Spent() : runtime_error("too much for one frame") {}
    };

    // Allows kSteps steps for as long as this object lives; an update within another one shares the outer one's steps.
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
    static constexpr int kSteps = 200'000;  // steps in one update: some ten milliseconds
    static inline int sUpdates = 0, sLeft = 0;
};

}  // namespace ElementFramework
