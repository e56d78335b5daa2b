#pragma once
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows items in each row of a list, whose rows are used again as it scrolls.
//
//   mRewards.In(Find("ItemList", row)).Show(rewards);             // while a row is filled
//   mRewards.Clear();                                             // before the window closes
class RowItems {
public:
    // Returns the item cells of a row. Their template is the first child unless `cell` names another node.
    ItemBoxes& In(engine::Node* place, engine::Node* cell = nullptr) {
        return mBoxes.try_emplace(place, place, cell).first->second;
    }
    void Clear() { mBoxes.clear(); }

private:
    std::map<engine::Node*, ItemBoxes> mBoxes;
};

}  // namespace VurHotfixRunTime
