#include "features/shops/recharge/Pay.h"

#include "features/shops/recharge/QuickRechange.h"
#include "features/shops/recharge/RechargeController.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// Returns false on channels that sell only one piece at a time.
static bool SellsBatches() {
    using SDK = PlatformBase::SDK;
    const auto& platform = VurBaseFramework::Game::platform();
    return platform.SdkType != SDK::SDK_HUAWEI && (platform.SdkType != SDK::SDK_QUICK || platform.Code != 24);
}

void Pay(const PaidOffer& offer) {
    if (offer.batch && SellsBatches())
        Game::WindowsMgr().ShowWindow<QuickRechange>(offer);
    else
        Game::Get<RechargeController>().C2L_RechargeGet(offer.id, offer.type, 1);
}

}  // namespace VurHotfixRunTime
