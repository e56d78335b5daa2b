#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// For windows of fights, to look at them without a server: the sample run's party fights against these units.
void BeginSampleFight(const std::vector<std::pair<uint32_t, std::string>>& enemies);

}  // namespace VurHotfixRunTime
