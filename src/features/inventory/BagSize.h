#pragma once
#include "standard.h"

// How many cells the player's main bag has, and the price of more cells.
namespace VurHotfixRunTime::BagSize {

int Now();
int Used();
int Room();                // cells that can still be added
int Currency();            // id of the item that pays for cells
int64_t Price(int cells);  // price for adding this many cells

}  // namespace VurHotfixRunTime::BagSize
