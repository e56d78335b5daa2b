#pragma once
#include "standard.h"

// How many cells the player's main bag has, and what more of them cost.
namespace VurHotfixRunTime::BagSize {

int Now();
int Used();
int Room();                // cells that can still be added
int Currency();            // the item they are paid with
int64_t Price(int cells);  // of the next ones

}  // namespace VurHotfixRunTime::BagSize
