#pragma once
#include "features/shops/FixedShop.h"

namespace VurHotfixRunTime {

class ExchangeController;

// The store of an exchange, with the time that is left for it.
class ExchangeWnd : public FixedShop {
protected:
    using Exchange = ExchangeController& (*)();
    struct Texts {
        int rules, isOver;  // ids of texts: the rules, and the notice that collecting is over
    };
    ExchangeWnd(StoreController::Location store, Exchange exchange, Texts texts);
    void AfterInit() override;
    void AfterShow() override;
    virtual void Refresh();

private:
    const Exchange mExchange;
    const Texts mTexts;
};

class BootyExchangeWnd final : public ExchangeWnd {
public:
    BootyExchangeWnd();
};

// The store for points; also shows how many points a recharge brings.
class PointExchangeWnd final : public ExchangeWnd {
public:
    PointExchangeWnd();

protected:
    void AfterInit() override;
    void Refresh() override;

private:
    UIGridTool mSteps;
};

}  // namespace VurHotfixRunTime
