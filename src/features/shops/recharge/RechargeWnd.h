#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The shop of what costs real money: ingots, gift packs, and what an activity sells.
class RechargeWnd final : public TabWindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void UpdateOneSecond(float time) override;
};

}  // namespace VurHotfixRunTime
