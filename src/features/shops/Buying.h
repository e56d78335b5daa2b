#pragma once
#include "features/shops/Shop.h"

namespace VurHotfixRunTime {

bool HasRoomFor(const ItemBase* item);  // money and the like need none

// What every store looks at before it sells: whether the thing is left, whether the player can pay, whether he has
// room. Tells him why it says no.
bool CheckBuy(const ShopData& goods);
// The check, then the question whether he wants it.
void AskToBuy(const ShopData& goods, std::function<void()> request);

}  // namespace VurHotfixRunTime
