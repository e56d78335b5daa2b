#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Stands in for the host application on a desktop computer. It has no login of its own; payments go to the server that
// is played on, as if it were a bank. The practice server confirms, refuses, loses or delays them.
void StartDeskHost(const std::string& server);

}  // namespace VurHotfixRunTime
