#include "features/shops/ShopWnd.h"

#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "features/shops/StoreWndEvent.h"
#include "protocol/Items.h"
#include "protocol/Store.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sShop = Describe<ShopWnd, WindowBase>();

StoreController& Stores() { return Game::Get<StoreController>(); }

// Returns the row of the shelf that is unlocked next; null if all are unlocked.
const StoreGridBase* NextShelf() { return StoreGridBaseManager::instance().Find(Stores().GridNum + 1); }

}  // namespace

const StoreController::Offers& ShopWnd::Store() const { return Stores().RandomStore(); }
void ShopWnd::ReqRefresh() const { Stores().ReqRandomStoreRefresh(); }
void ShopWnd::ReqBuy(int index) const { Stores().ReqRandomStoreBuy(index); }
// Counts all shelves: a server may send only the goods of unlocked ones.
int ShopWnd::CardCount() const { return std::max(RolledShop::CardCount(), StoreGridBaseManager::instance().Size()); }
int ShopWnd::UnlockedCount() const { return std::min(Stores().GridNum, RolledShop::UnlockedCount()); }

void ShopWnd::AfterShow() {
    mIsFilling = false;
    Listen<StoreWndEvent::RandomStoreInfoEvent>(&ShopWnd::OnStoreGrids);
    Listen<StoreWndEvent::RandomStoreRefreshEvent>(&ShopWnd::OnRefresh);
    Listen<StoreWndEvent::RandomStoreBuyEvent>(&ShopWnd::RefreshUI);
    Listen<StoreWndEvent::RandomStoreOpenGridEvent>(&ShopWnd::OnOpenLock);
    RolledShop::AfterShow();
    Game::Get<RemindController>().EnterBubble(Build_Bubble::Shop, Build_Child::Subset_0);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Shop);
}

void ShopWnd::ShowLock(engine::Node* card, int place) {
    engine::Node* lock = Find("Lock", card);
    SetActive(lock, place >= Stores().GridNum);
    const auto* shelf = StoreGridBaseManager::instance().Find(place + 1);
    const auto* money = shelf ? ItemBaseManager::instance().Find(shelf->openCost.currency) : nullptr;
    SetIcon("Icon", EIconType::Item, money ? money->smallIcon : "", lock);
    SetText("LockCostText", money ? std::to_string(shelf->openCost.cost) : "", lock);
    RegisterEventClick(lock, [this] { OnOpenLockBtn(); });
}

void ShopWnd::OnOpenLockBtn() {
    constexpr int kQuestion = 251;
    const auto* shelf = NextShelf();
    if (!shelf) return;
    const auto& price = shelf->openCost;
    AskToPay(price.currency, price.cost, CommonHelper::Format(kQuestion, price.cost),
             [this] { mOpening.Press([&] { Stores().ReqRandomStoreOpenGrid(); }); });
}

// Announces new goods, except those of a newly unlocked shelf.
void ShopWnd::OnStoreGrids() {
    if (!std::exchange(mIsFilling, false) && !Game::Get<GuideController>().IsGuideing())
        MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(kRenewed));
    RefreshSoon();
}

void ShopWnd::OnRefresh(const StoreWndEvent::RandomStoreRefreshEvent& event) {
    if (event.Command->RetCode != 0) return;
    TipsWnd::ShowText(kRenewed);
    ReversalCard();
}

void ShopWnd::OnOpenLock(const StoreWndEvent::RandomStoreOpenGridEvent& event) {
    if (event.Command->RetCode != 0) return;
    RefreshUI();
    mIsFilling = Stores().GridNum > std::ssize(Store().grids);
    if (mIsFilling) Stores().ReqRandomStoreInfo();
}

}  // namespace VurHotfixRunTime
