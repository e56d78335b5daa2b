#pragma once

namespace VurHotfixRunTime {

// Tells the player of a refusal in the words of the table of errors.
void ShowError(int code);

}  // namespace VurHotfixRunTime
