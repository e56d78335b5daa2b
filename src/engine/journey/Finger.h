#pragma once
#include <random>

#include "engine/Math.h"

namespace engine {

class Node;

// A child's finger: it touches, holds and drags whatever takes a touch, mostly what it has touched least, and types
// into input fields. All it does are steps of a journey, so that they can be played again.
class Finger {
public:
    explicit Finger(unsigned seed) : mChance(seed) {}
    // Returns the next step; an empty one while nothing on the screen takes a touch.
    std::string Next();
    // Counts a step. Returns whether the finger's steps have changed nothing on the screen for long.
    bool CountStep();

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
    std::unordered_map<std::string, int> mTouched;  // how often each name was touched
    std::string mLast;                              // the last touch, which may be repeated
    size_t mShown = 0;                              // all names and texts on the screen, as one number
    double mSince = 0;                              // when mShown last changed
    int mSteps = 0;                                 // steps since mShown last changed
};

// A text on the screen that still has a placeholder, with its node's name; none when all are filled.
std::string UnfilledText();

}  // namespace engine
