#include "features/shops/ConscriptShopWnd.h"

#include "features/remind/RemindController.h"
#include "features/shops/StoreWndEvent.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ConscriptShopWnd, WindowBase>();

StoreController& Stores() { return Game::Get<StoreController>(); }

}  // namespace

const StoreController::Offers& ConscriptShopWnd::Store() const { return Stores().ExchangeStore(); }
void ConscriptShopWnd::ReqRefresh() const { Stores().ReqRandomExchangeStoreChange(); }
void ConscriptShopWnd::ReqBuy(int index) const { Stores().ReqRandomExchangeStoreBuyWithNum(index); }

void ConscriptShopWnd::AfterShow() {
    Listen<StoreWndEvent::RandomExchangeStoreInfoEvent>(&ConscriptShopWnd::OnStoreInfo);
    Listen<StoreWndEvent::RandomExchangeStoreBuyWithNumEvent>(&ConscriptShopWnd::RefreshUI);
    RolledShop::AfterShow();
    OnSeen();
}

void ConscriptShopWnd::OnSeen() { Game::Get<RemindController>().CloseSign(Build_Bubble::Shop, Build_Child::Subset_6); }

void ConscriptShopWnd::OnStoreInfo() {
    TipsWnd::ShowText(kRenewed);
    ReversalCard();
    OnSeen();
}

}  // namespace VurHotfixRunTime
