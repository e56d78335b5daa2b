#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

class ItemData;

// Shows the tips of the currencies in a bar. They share one ItemData, which Clear gives back when the bar closes.
class MoneyTips {
public:
    void Show(engine::Node* touched, int itemId);
    void Clear();

private:
    std::shared_ptr<ItemData> mTipsItemData;
};

}  // namespace VurHotfixRunTime
