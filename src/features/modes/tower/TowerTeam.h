#pragma once
#include "features/followers/lineup/LineUp.h"

namespace VurHotfixRunTime {

// How the tower has left somebody of the player's.
LineUpState TowerState(int64_t member);
// Until the tower begins anew: "2天3小时10分", "3小时10分", in the end "10分5秒".
std::string TimeToReset(int64_t secondsLeft);

}  // namespace VurHotfixRunTime
