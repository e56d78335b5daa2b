#pragma once
#include <random>

#include "engine/Math.h"

namespace engine {

class Node;

// A child's finger: it touches, holds and drags whatever answers, first what it has touched least, and types into what
// takes text. All it does are steps of a journey, so that they can be played again.
class Finger {
public:
    explicit Finger(unsigned seed) : mChance(seed) {}
    // The next step; none while nothing on the screen takes a touch.
    std::string Next();
    // Whether its steps have changed nothing on the screen for long.
    bool IsInVain();

private:
    struct Thing {
        Node* node;
        std::string name;
        double weight;
    };
    std::vector<Thing> Things();
    std::optional<Vec2> PlaceOn(Node* node);
    std::string Touch(const Thing& thing, Vec2 place);
    int Roll(int sides) { return std::uniform_int_distribution(0, sides - 1)(mChance); }

    std::mt19937 mChance;
    std::unordered_map<std::string, int> mTouched;  // how often, by name
    std::string mLast;                              // a touch that may be repeated
    size_t mShown = 0;                              // names and texts on the screen, as one number
    double mSince = 0;                              // when they last changed
    int mSteps = 0;                                 // since then
};

// A text on the screen that still has a placeholder, with its node's name; none when all are filled.
std::string OpenText();

}  // namespace engine
