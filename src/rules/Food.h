#pragma once

namespace VurHotfixRunTime {

// Returns how much hunger a dish takes from the player; 0 for what is no dish.
int SatiationOf(int itemId);

bool IsDish(int itemId);       // can be eaten as it is; ingredients have to be cooked first
bool IsProvision(int itemId);  // a dish or a supply: packed for a run, never its loot

}  // namespace VurHotfixRunTime
