#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class ItemData;

// Tips of the currencies in a bar: they share one item, which goes back when the bar closes.
class MoneyTips {
public:
    void Show(engine::Node* touched, int itemId);
    void Clear();

private:
    std::shared_ptr<ItemData> mTipsItemData;
};

}  // namespace VurHotfixRunTime
