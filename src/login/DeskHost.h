#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Plays the host application where there is none, on a desk: it has no login of its own, and the server that is played
// on takes the payments, as if it were a bank. The practice server confirms, refuses, loses or delays them.
void PlayHost(const std::string& server);

}  // namespace VurHotfixRunTime
