#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Items in each row of a list, whose cells are used again as it scrolls.
//
//   mRewards.In(Find("ItemList", row)).Show(rewards);             // while a row is filled
//   mRewards.Clear();                                             // before the window closes
class RowItems {
public:
    // The template is the first child unless it is named.
    ItemBoxes& In(engine::Node* place, engine::Node* cell = nullptr) {
        return mBoxes.try_emplace(place, place, cell).first->second;
    }
    void Clear() { mBoxes.clear(); }

private:
    std::map<engine::Node*, ItemBoxes> mBoxes;
};

}  // namespace VurHotfixRunTime
