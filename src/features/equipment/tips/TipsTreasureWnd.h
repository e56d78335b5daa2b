#pragma once
#include "ui/tips/ItemTipsBase.h"

namespace VurHotfixRunTime {

// The tip of a treasure map: what its affix brings, and its price. Opened by TipsHelper::ShowTreasureTips.
class TipsTreasureWnd final : public ItemTipsBase, public ISureTips {
public:
    const char* BundleName() const override { return "Tips_TreasureWnd"; }
    void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) override {
        ItemTipsBase::InitData(std::move(itemData), OpType, aimsObj);
    }
    void SetTipsPos() override { RefreshAdaptor(); }
    void SetBtnCallBack(TipsAction) override {}  // no button here needs a callback

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnSellBtn();
};

}  // namespace VurHotfixRunTime
