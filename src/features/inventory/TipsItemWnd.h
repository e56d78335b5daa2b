#pragma once
#include "ui/tips/ItemTipsBase.h"

namespace VurHotfixRunTime {

// Shows what an item is, does and sells for, and up to three buttons. Whoever opens it sets the buttons' actions, by
// TipsHelper::ShowItemTips.
class TipsItemWnd final : public ItemTipsBase, public IItemTips {
public:
    const char* BundleName() const override { return "Tips_ItemWnd"; }
    void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) override {
        ItemTipsBase::InitData(std::move(itemData), OpType, aimsObj);
    }
    void SetTipsPos() override { RefreshAdaptor(); }
    void SetBtnCallBack(TipsAction use, TipsAction sell) override;
    void SetGemTips(const Msg::GemInfo& gemInfo) override;

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    // The parts that the tip shows besides head and description.
    struct Parts {
        bool price = false, effect = false, time = false, use = false, sell = false, obtain = false;
    };
    Parts PartsOf() const;
    void Show(const Parts& parts);
    std::string Effect() const;
    std::string TextOfEffect() const;
    void ShowPieces();
    void ShowTime();
    void Do(const TipsAction& action);
    void Obtain();

    Parts mParts;
    TipsAction mUseCB, mSellCB;
};

}  // namespace VurHotfixRunTime
