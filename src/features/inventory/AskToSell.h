#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Asks how many of an item to sell; whoever asks sells them. A single one needs no question,
// unless it is too rare for that.
void AskToSell(const std::shared_ptr<ItemData>& item, std::function<void(int count)> sell, bool isRare = false);

}  // namespace VurHotfixRunTime
