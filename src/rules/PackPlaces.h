#pragma once
#include "standard.h"

// The places of the pack that takes a run's loot: everybody has the first ones, and behind them each active card adds
// its own.
namespace VurHotfixRunTime::PackPlaces {

using Cards = std::array<bool, 4>;  // which are active: monthly, weekly, second monthly, for ever

int Count(const Cards& cards);
// The card that adds this place to a pack of so many; -1 for a place that everybody has. The last card's are all that
// follow the others', however many a server gives.
int CardOf(int place, int count, const Cards& cards);

}  // namespace VurHotfixRunTime::PackPlaces
