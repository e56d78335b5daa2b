#pragma once
#include "standard.h"

// Warns a player who enters a dungeon with an empty pack.
namespace VurHotfixRunTime {

bool IsPackEmpty();  // false while the pack is not known yet
// Asks whether to fill the pack or to go on. Takes the ids of the question and of the text on the button to go on.
void AskToPack(int question, int goOnText, std::function<void()> goOn);

}  // namespace VurHotfixRunTime
