#pragma once

namespace VurHotfixRunTime {

// Tells the player what an error code of the server means.
void ShowError(int code);

}  // namespace VurHotfixRunTime
