#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Asks how many of an item to sell; whoever asks sells them.
void AskHowManyToSell(const std::shared_ptr<ItemData>& item, std::function<void(int count)> sell);
// The same where a single one needs no question.
void AskToSell(const std::shared_ptr<ItemData>& item, std::function<void(int count)> sell);

}  // namespace VurHotfixRunTime
