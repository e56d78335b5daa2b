#pragma once

namespace VurHotfixRunTime {

// How much of his hunger a dish takes from the player; 0 for what is no dish.
int SatiationOf(int itemId);

}  // namespace VurHotfixRunTime
