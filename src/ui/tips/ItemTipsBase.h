#pragma once
#include "ui/tips/TipsBase.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

// The tip of an item: picture, name and description, wherever the template has "ItemIcon", "Bg", "NameText" and
// "ItemDesc". Derived windows add the rest.
class ItemTipsBase : public TipsBase {
public:
    void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj);

protected:
    void AfterShow() override;
    void RefreshAdaptor() { PlaceBeside(mAimsObj); }

    std::shared_ptr<ItemData> mItemData;
    OpenBuildingType mBuildingType = OpenBuildingType::Bag;
    engine::Ref<engine::Node> mAimsObj;
};

}  // namespace VurHotfixRunTime
