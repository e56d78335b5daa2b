#pragma once
#include "features/followers/lineup/LineUp.h"

namespace VurHotfixRunTime {

// Who climbs the tower. The player may stay behind like anybody else.
class Tower_Follow final : public LineUpWnd {
public:
    Tower_Follow();
};

}  // namespace VurHotfixRunTime
