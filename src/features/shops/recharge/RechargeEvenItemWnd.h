#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Sells packs while dungeons drop the exchange's tokens. Each day has other packs.
class RechargeEvenItemWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_EvenItem"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI();

    Rows mPacks;
};

}  // namespace VurHotfixRunTime
