#pragma once

namespace VurHotfixRunTime {

// Tells the player what the server means by a code that it refuses something with.
void ShowError(int code);

}  // namespace VurHotfixRunTime
