#pragma once
#include "standard.h"

// On the way into a dungeon: nothing lies in the pack that goes along.
namespace VurHotfixRunTime {

bool IsPackEmpty();  // false as long as the server has not told
// Offers to fill it first; the texts are the question and the button that goes on all the same.
void AskToPack(int question, int goOnText, std::function<void()> goOn);

}  // namespace VurHotfixRunTime
