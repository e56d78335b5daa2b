#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Kinds of states that lie on a unit: rows of BuffEffectBase, by which reports and tables name them.
namespace StateKinds {
enum StateKind {
    Weakened = 2,
    Heal = 3,
    Recovery = 4,
    Calm = 5,
    Bleeding = 6,
    Poison = 7,
    Panic = 8,
    Stunned = 9,
    Guarding = 10,
    Blind = 11,
    Cleanse = 12,
    Marked = 13,
    Counter = 14,
    Virtue = 15,
    Crash = 16,
    Weak = 17,
    DeathsDoor = 19,
    Fright = 20,
    Relief = 23,
    Hungry = 27,
    Appetite = 28,
    Meal = 29,
    Enraged = 34,
    Parasite = 35,
    Burning = 37,
    Frozen = 38,
};
}
using StateKinds::StateKind;

}  // namespace VurHotfixRunTime
