#pragma once
#include "features/followers/lineup/LineUp.h"

namespace VurHotfixRunTime {

// Lets the player choose who climbs the tower; he himself may stay behind, too.
class Tower_Follow final : public LineUpWnd {
public:
    Tower_Follow();
};

}  // namespace VurHotfixRunTime
