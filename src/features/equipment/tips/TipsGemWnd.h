#pragma once
#include "ui/tips/ItemTipsBase.h"

namespace VurHotfixRunTime {

// The tip of a gem: what it gives now and on the next level. The gem can be mixed here, or set by the window that
// opened the tip through TipsHelper::ShowGemMixTips.
class TipsGemWnd final : public ItemTipsBase, public ISureTips {
public:
    const char* BundleName() const override { return "Tips_GemWnd"; }
    void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) override {
        ItemTipsBase::InitData(std::move(itemData), OpType, aimsObj);
    }
    void SetTipsPos() override { RefreshAdaptor(); }
    void SetBtnCallBack(TipsAction sureAct) override { mSureAct = std::move(sureAct); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowCount(int count);
    void OnPack();
    int GetGemNextMixNum() const;  // how often the gems at hand can be mixed
    void GemMixCondition(bool isAll);

    TipsAction mSureAct;
};

}  // namespace VurHotfixRunTime
