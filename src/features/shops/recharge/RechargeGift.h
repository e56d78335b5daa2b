#pragma once

struct RechargeGift3Base;

namespace VurHotfixRunTime {

class ItemBoxes;

// Shows the rewards of a gift for the first payment, or after it. Returns its row; null if a table lacks it.
const RechargeGift3Base* ShowGift(ItemBoxes& boxes, int id);
void PayGift(int id);

}  // namespace VurHotfixRunTime
