#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"

namespace VurHotfixRunTime {

// Lets the player choose how to begin the next life: as a lineage, as a break (see lineageWnd.h), or not now.
class SelectTipsWnd_lineage final : public WindowBase {
public:
    enum class TransferType { Lineage, Break, Neither };
    using Callback = std::function<void(TransferType)>;
    SelectTipsWnd_lineage() { SetWindowType(EWindowType::Tips); }
    void InitData(int costId, int costNum, Callback callback);

protected:
    void AfterInit() override;
    void AfterShow() override { mCost.Show(mCostID, mCostNum); }

private:
    void Choose(TransferType type);

    CostLine mCost;
    int mCostID = 0, mCostNum = 0;
    Callback mCallback;
};

}  // namespace VurHotfixRunTime
