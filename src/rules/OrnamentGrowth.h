#pragma once
#include "standard.h"

struct OrnamentsBase;

namespace VurHotfixRunTime {

// The growth of an ornament: it eats equipment, and gains experience by that.
struct OrnamentGrowth {
    int level = 0;
    int64_t experience = 0;  // gathered on this level
};
// Returns the experience needed for the next level; 0: there is none.
int64_t NeededExperience(const OrnamentsBase& row, int level);
OrnamentGrowth GrowthAfter(const OrnamentsBase& row, OrnamentGrowth from, int64_t eaten);
// Returns the experience that another ornament inherits at its level: the same share of the way to the next level.
int InheritedExperience(const OrnamentsBase& row, OrnamentGrowth from, int level);
int FoodValue(int itemId, int quality, int level);  // the experience that an ornament gains by eating this piece

}  // namespace VurHotfixRunTime
