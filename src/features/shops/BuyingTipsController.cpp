#include "features/shops/BuyingTipsController.h"

#include "features/character/CharacterDataCtrlEvents.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/shops/BuyingTipsWnd.h"
#include "features/shops/StoreController.h"
#include "features/shops/StoreWndEvent.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Store.h"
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
    auto& tips = Game::Get<BuyingTipsController>();
    // An earlier purchase may bring fewer, and what grows dearer is bought one by one: then the rest is offered.
    const auto goOn = [=, then = std::move(then)] { WithEnough(itemId, needed, then); };
    if (itemId == KnownItem::Copper) return tips.ExchangeCopper(needed - Rules::CountOwned(itemId), goOn);
    tips.UseItems(itemId, static_cast<int>(needed), goOn);
});

}  // namespace

struct BuyingTipsController::Replies {
    static inline const Handlers sAll{
        On<L2C_ExchangeCopper>{[](BuyingTipsController& me, const auto&) {
            if (me.mGoods == KnownItem::Copper) me.AwaitGoods();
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
    UseCount = 0;
    mAction = nullptr;
    Underway = mIsPaid = false;
}

void BuyingTipsController::Begin(Action action) {
    Dispose();
    mAction = std::move(action);
    Underway = true;
}

void BuyingTipsController::UseItems(int itemId, int useCount, Action action, EMdfCharDataFlag changes) {
    const auto* row = ItemBaseManager::instance().Find(itemId);
    if (!row) {
        Dispose();
        return Logger::LogErrorFormat("can not find ItemBaseManager id={0}", itemId);
    }
    const int64_t held = Rules::CountOwned(itemId);
    if (held < useCount && !Game::Get<StoreController>().GetStorBase(StoreController::Mall, itemId)) {
        Dispose();
        return TipsWnd::ShowText(kTooFew, row->name);  // nobody sells it
    }
    Begin(std::move(action));
    UseItemBase = row;
    UseCount = useCount;
    mGoods = itemId;
    mEnough = held + 1;  // what grows dearer is bought one by one
    mEMdfCharDataFlag = changes;
    const bool isUsedAfterwards = changes != EMdfCharDataFlag::None || held < 1;
    if (held >= useCount)
        AwaitUse();
    else if (isUsedAfterwards)
        Listen<StoreWndEvent::StoreBuyEvent>(&BuyingTipsController::OnStoreBuy);
    else
        Listen<BagWndEvent::BagUpdateData>(&BuyingTipsController::OnGoods);
    Game::WindowsMgr().ShowWindow<BuyingTipsWnd>(row, int64_t{useCount}, false);
}

void BuyingTipsController::ExchangeCopper(int64_t amount, Action action) {
    Begin(std::move(action));
    mGoods = KnownItem::Copper;
    mEnough = Rules::CountOwned(KnownItem::Copper) + 1;
    Game::WindowsMgr().ShowWindow<BuyingTipsWnd>(nullptr, amount, true);
}

// ---- What shows that the need is met

void BuyingTipsController::AwaitUse() {
    if (mEMdfCharDataFlag == EMdfCharDataFlag::None)
        Listen<BagWndEvent::BagUpdateData>(&BuyingTipsController::Invoke);
    else
        Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&BuyingTipsController::OnCharacterData);
}

// Other things may come into the bags meanwhile.
void BuyingTipsController::OnGoods() {
    if (Rules::IsEnough(UseItemBase->itemId, UseCount)) Invoke();
}

bool BuyingTipsController::IsFor(int goods) const {
    const auto* row = Underway ? Game::Get<StoreController>().GetStorBase(StoreController::Mall, mGoods) : nullptr;
    return row && row->id == goods;
}

// A refused purchase may be tried again. The answer to an earlier offer of other goods may be late.
void BuyingTipsController::OnStoreBuy(const StoreWndEvent::StoreBuyEvent& event) {
    if (event.Command->RetCode == 0 && IsFor(event.Command->Index)) AwaitGoods();
}

// They may come after the answer, or have come before it.
void BuyingTipsController::AwaitGoods() {
    if (!Underway) return;
    mIsPaid = true;
    StopListening();
    Listen<OwnedEvent>(&BuyingTipsController::OnOwned);
    OnOwned();
}

void BuyingTipsController::OnOwned() {
    if (Rules::CountOwned(mGoods) < mEnough) return;
    StopListening();
    if (UseItem()) AwaitUse();
}

void BuyingTipsController::OnCharacterData(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    if (event.Has(mEMdfCharDataFlag)) Invoke();
}

bool BuyingTipsController::UseItem() {
    auto& bags = Game::Get<BagController>();
    const auto slot = UseItemBase ? bags.GetBagArticleSlot(UseItemBase->itemId) : nullptr;
    if (slot && UseItemBase->canUse == 1 && slot->Count >= UseCount) {
        bags.ReqBagUseItem(Msg::BagTag::Box, slot->Index, UseCount);
        return true;
    }
    Invoke();
    return false;
}

void BuyingTipsController::ReqExchangeCopper(int count) {
    mExchange.Until<L2C_ExchangeCopper>(
        [=] { SendCommand<C2L_ExchangeCopper>([=](auto& request) { request.Count = count; }); });
}

// What was wanted may lack the next thing: then the window stays for that.
void BuyingTipsController::Invoke() {
    if (!std::exchange(Underway, false)) return;
    const Action action = std::exchange(mAction, nullptr);
    StopListening();
    if (action) action();
    if (!Underway) Game::WindowsMgr().CloseWindow<BuyingTipsWnd>();
}

}  // namespace VurHotfixRunTime
