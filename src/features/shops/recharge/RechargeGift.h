#pragma once

struct RechargeGift3Base;

namespace VurHotfixRunTime {

class ItemBoxes;

// A gift of the first payment, or of those that follow it: its rewards in the boxes; none when a table lacks it.
const RechargeGift3Base* ShowGift(ItemBoxes& boxes, int id);
void PayGift(int id);

}  // namespace VurHotfixRunTime
