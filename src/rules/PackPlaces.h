#pragma once
#include "standard.h"

// The places of the pack that takes a run's loot: everybody has the first ones, and behind them each active card adds
// its own.
namespace VurHotfixRunTime::PackPlaces {

using Cards = std::array<bool, 4>;  // whether each card is active: monthly, weekly, second monthly, for ever

int Count(const Cards& cards);
// Returns which of the cards adds this place to a pack of `count` places; -1: none does. All places behind those of the
// other cards belong to the card for ever, if it is active.
int CardOf(int place, int count, const Cards& cards);

}  // namespace VurHotfixRunTime::PackPlaces
