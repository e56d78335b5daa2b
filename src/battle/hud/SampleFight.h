#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Begins a fight of the sample run's party against these units, to look at fight windows without a server.
void BeginSampleFight(const std::vector<std::pair<uint32_t, std::string>>& enemies);

}  // namespace VurHotfixRunTime
