#pragma once
#include "features/shops/FixedShop.h"

namespace VurHotfixRunTime {

class ExchangeController;

// The store of an exchange, with the time that is left for it.
class ExchangeWnd : public FixedShop {
protected:
    using Exchange = ExchangeController& (*)();
    struct Texts {
        int rules, isOver;  // what to know; nothing more can be collected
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

// It shows how much every recharge brings, too.
class PointExchangeWnd final : public ExchangeWnd {
public:
    PointExchangeWnd();

protected:
    void Refresh() override;
};

}  // namespace VurHotfixRunTime
