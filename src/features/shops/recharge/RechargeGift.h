#pragma once

struct RechargeGift3Base;

namespace VurHotfixRunTime {

class ItemBoxes;

// The gifts that follow the first payment, one after the other.
// Its rewards in the boxes; none when a table lacks it.
const RechargeGift3Base* ShowGift(ItemBoxes& boxes, int id);
void PayGift(int id);

}  // namespace VurHotfixRunTime
