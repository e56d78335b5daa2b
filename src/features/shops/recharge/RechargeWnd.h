#pragma once
#include "ui/framework/TabWindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The shop of what costs real money: ingots, gift packs, and what an activity sells.
class RechargeWnd final : public TabWindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void UpdateOneSecond(float time) override;
};

class RechargeMoneyWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_Money"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI();
    Rows mPacks;
};

class RechargeGiftBag final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_GiftBag"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    Rows mGifts;
};

}  // namespace VurHotfixRunTime
