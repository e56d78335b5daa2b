#pragma once
#include "features/followers/lineup/LineUp.h"

namespace VurHotfixRunTime {

// Returns the health and pressure of the player or a follower in the tower.
LineUpState TowerState(int64_t member);
// Writes the time until the tower begins anew: "2天3小时10分", "3小时10分", in the end "10分5秒".
std::string TimeToReset(int64_t secondsLeft);

}  // namespace VurHotfixRunTime
