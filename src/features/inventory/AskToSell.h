#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Sells `count` pieces. Returns false while an earlier sale is unanswered: the question then stays open.
using Sell = std::function<bool(int count)>;

// Asks the player how many of an item to sell, then calls sell.
void AskHowManyToSell(const std::shared_ptr<ItemData>& item, Sell sell);
// Sells a single item at once; asks how many of a stack to sell.
void AskToSell(const std::shared_ptr<ItemData>& item, Sell sell);

}  // namespace VurHotfixRunTime
