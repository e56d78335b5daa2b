#pragma once
#include "features/shops/Shop.h"

namespace VurHotfixRunTime {

bool HasRoomFor(const ItemBase* item);  // always true for items outside the bags, such as money

// Checks before a purchase that the goods are not sold out, and that the player has the money and the room for them.
// Tells him what is missing.
bool CheckBuy(const ShopData& goods);
// Runs CheckBuy, then asks the player whether he wants to buy, and calls `request`. The question closes as soon as
// nobody keeps the returned pointer (HeldQuestion.h).
[[nodiscard]] std::shared_ptr<const void> AskToBuy(const ShopData& goods, std::function<void()> request);

}  // namespace VurHotfixRunTime
