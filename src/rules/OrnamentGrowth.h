#pragma once
#include "standard.h"

struct OrnamentsBase;

namespace VurHotfixRunTime {

// How ornaments grow: by the experience of what they eat.
struct OrnamentGrowth {
    int level = 0;
    int64_t experience = 0;  // gathered on this level
};
int64_t OrnamentStep(const OrnamentsBase& row, int level);  // the experience that leads beyond it; 0: nothing does
OrnamentGrowth Grown(const OrnamentsBase& row, OrnamentGrowth from, int64_t eaten);
// The experience that another one inherits at this level: the same share of the way to the next.
int InheritedExperience(const OrnamentsBase& row, OrnamentGrowth from, int level);
int FoodValue(int itemId, int quality, int level);  // of a piece of equipment that an ornament eats

}  // namespace VurHotfixRunTime
