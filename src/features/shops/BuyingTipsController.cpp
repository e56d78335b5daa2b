#include "features/shops/BuyingTipsController.h"

#include "features/character/CharacterDataCtrlEvents.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/shops/BuyingTipsWnd.h"
#include "features/shops/StoreController.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/CreateRoleCommands.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

using Msg::EMdfCharDataFlag;

namespace {

constexpr int kTooFew = 30026;

const Provides sOfferToBuy(Features::OfferToBuy, [](int itemId, int64_t needed, std::function<void()> then) {
    Game::Get<BuyingTipsController>().BuyItems(itemId, needed, std::move(then));
});

}  // namespace

struct BuyingTipsController::Replies {
    static inline const Handlers sAll{
        On<L2C_ExchangeCopper>{[](BuyingTipsController& me, const auto&) {
            if (me.UseItemBase && me.UseItemBase->itemId == KnownItem::Copper) me.mIsPaid = true;
            me.OnOwned();
        }},
    };
};

void BuyingTipsController::Reset() {
    Dispose();
    ControllerBase::Reset();
}

void BuyingTipsController::Dispose() {
    StopListening();
    UseItemBase = nullptr;
    mAction = nullptr;
    Underway = mIsPaid = false;
    mUse = {};
}

void BuyingTipsController::BuyItems(int itemId, int64_t needed, Action action) {
    mIsForUse = false;
    mEMdfCharDataFlag = EMdfCharDataFlag::None;
    Offer(itemId, needed, std::move(action));
}

void BuyingTipsController::UseItems(int itemId, int useCount, Action action, EMdfCharDataFlag changes) {
    mIsForUse = true;
    mEMdfCharDataFlag = changes;
    Offer(itemId, useCount, std::move(action));
}

void BuyingTipsController::Offer(int itemId, int64_t needed, Action action) {
    Dispose();
    const auto* row = ItemBaseManager::instance().Find(itemId);
    if (!row) return Logger::LogErrorFormat("can not find ItemBaseManager id={0}", itemId);
    const bool isSold =
        itemId == KnownItem::Copper || Game::Get<StoreController>().GetStorBase(StoreController::Mall, itemId);
    if (!isSold && !Rules::IsEnough(itemId, needed)) return TipsWnd::ShowText(kTooFew, row->name);
    UseItemBase = row;
    mNeeded = needed;
    mHeld = Rules::CountOwned(itemId);
    mAction = std::move(action);
    Underway = true;
    Listen<OwnedEvent>(&BuyingTipsController::OnOwned);
    Listen<RefusedEvent>(&BuyingTipsController::OnRefused);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&BuyingTipsController::OnCharacterData);
    Game::WindowsMgr().ShowWindow<BuyingTipsWnd>(row, needed);
}

// ---- While the offer is open

// Returns whether a purchase is unanswered, maybe that of an earlier offer.
bool BuyingTipsController::IsBuying() const {
    return UseItemBase->itemId == KnownItem::Copper ? mExchange.IsWaiting() : Game::Get<StoreController>().IsBuying();
}

// Notes that these goods were bought. Called by the purchase's handler and not by its event, because an OwnedEvent may
// be queued before that event.
bool BuyingTipsController::NoteBought(int goods) {
    const auto& stores = Game::Get<StoreController>();
    const auto* row = Underway ? stores.GetStorBase(StoreController::Mall, UseItemBase->itemId) : nullptr;
    const bool isWanted = row && row->id == goods;
    mIsPaid |= isWanted;
    OnOwned();
    return isWanted;
}

// Lets the player try again after a refusal.
void BuyingTipsController::OnRefused(const RefusedEvent& event) {
    if (event.request == mUse.Number()) mUse = {};
    OnOwned();
}

// Goes on with the offer when the player's items have changed. If he owns enough, uses them or calls the action;
// otherwise shows the offer anew. What he bought may come before or after the purchase's answer.
void BuyingTipsController::OnOwned() {
    if (!Underway || IsBuying()) return;
    const int64_t held = Rules::CountOwned(UseItemBase->itemId);
    if (mUse.Number()) {
        if (mEMdfCharDataFlag == EMdfCharDataFlag::None && held < mHeld) Invoke();
        return;
    }
    if (mIsPaid && held <= mHeld) return;
    const bool isBought = std::exchange(mIsPaid, false);
    if (held >= mNeeded && (isBought || !mIsForUse)) return UseItem();
    mHeld = held;
    Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->Refresh();
}

void BuyingTipsController::OnCharacterData(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    if (mUse.Number() && event.Has(mEMdfCharDataFlag)) Invoke();
}

void BuyingTipsController::UseItem() {
    if (!Underway) return;
    if (Requests::IsOpen(mUse.Number())) return mUse.TellIfOpen(Requests::kDoubleTap);
    auto& bags = Game::Get<BagController>();
    const bool isUsable = mIsForUse && UseItemBase->canUse == 1;
    const auto slot = isUsable ? bags.GetBagArticleSlot(UseItemBase->itemId) : nullptr;
    if (!slot || slot->Count < mNeeded) return Invoke();
    mHeld = Rules::CountOwned(UseItemBase->itemId);
    constexpr float kPatience = 3;  // seconds after which the answer is late
    Requests::Wait use;
    use.Begin(kPatience);
    bags.ReqBagUseItem(Msg::BagTag::Box, slot->Index, static_cast<int>(mNeeded));
    if (Requests::Count() >= use.Number()) mUse = use;
    // Offers to use the item, no longer to buy it: nothing was sent if another request is due, and answers can get
    // lost.
    Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->Refresh();
}

void BuyingTipsController::ReqExchangeCopper(int count) {
    mExchange.SendAwaiting<L2C_ExchangeCopper>(
        [=] { SendCommand<C2L_ExchangeCopper>([=](auto& request) { request.Count = count; }); });
}

// Calls the action. The window stays open if the action lacks something else and offers that.
void BuyingTipsController::Invoke() {
    if (!std::exchange(Underway, false)) return;
    const Action action = std::exchange(mAction, nullptr);
    StopListening();
    if (action) action();
    if (!Underway) Game::WindowsMgr().CloseWindow<BuyingTipsWnd>();
}

}  // namespace VurHotfixRunTime
