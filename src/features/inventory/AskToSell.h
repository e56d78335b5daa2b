#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Sells so many. False when that has to wait for an earlier answer: the player was told, and the question stays.
using Sell = std::function<bool(int count)>;

// Asks how many of an item to sell; whoever asks sells them.
void AskHowManyToSell(const std::shared_ptr<ItemData>& item, Sell sell);
// The same where a single one needs no question.
void AskToSell(const std::shared_ptr<ItemData>& item, Sell sell);

}  // namespace VurHotfixRunTime
