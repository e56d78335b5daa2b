#pragma once
#include "features/followers/lineup/LineUp.h"

namespace VurHotfixRunTime {

// Lets the player choose who climbs the tower. The player himself may stay behind.
class Tower_Follow final : public LineUpWnd {
public:
    Tower_Follow();
};

}  // namespace VurHotfixRunTime
