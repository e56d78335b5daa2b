#pragma once
#include "features/shops/FixedShop.h"

namespace VurHotfixRunTime {

// The mall: a store that opens from anywhere.
class MallWnd final : public FixedShop {
public:
    MallWnd() : FixedShop(StoreController::Mall) { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
};

}  // namespace VurHotfixRunTime
