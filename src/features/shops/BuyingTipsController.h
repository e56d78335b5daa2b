#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

struct ItemBase;

namespace Msg {
enum class EMdfCharDataFlag : int32_t;
}

namespace VurHotfixRunTime {

struct RefusedEvent;

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}

// Offers a player who lacks something to buy what is missing, or to use what he holds; then calls his action. An open
// offer follows what he owns. WithEnough in ui/shared/Checks.h is the short way to use this class.
//
//   Game::Get<BuyingTipsController>().UseItems(kTea, 1, [this] { Enter(); }, Msg::EMdfCharDataFlag::Vp);
//
// Only one offer can be open; closing the window drops it.
class BuyingTipsController final : public VurHotfixFramework::ControllerBase {
public:
    using Action = std::function<void()>;

    // Offers pieces of an item, or copper for gold, until the player owns as many as needed. Then calls the action,
    // wherever the pieces came from.
    void BuyItems(int itemId, int64_t needed, Action action);
    // Offers to use useCount pieces of an item; pieces that are bought for it are used at once. Calls the action once
    // the character's data named by `changes` have changed; without `changes`, once the pieces are gone.
    void UseItems(int itemId, int useCount, Action action, Msg::EMdfCharDataFlag changes = {});

    // Notes that these goods, a row of StoreBase, were bought. False: no offer is open for them.
    bool NoteBought(int goods);

    // ---- Called by BuyingTipsWnd
    // Uses the pieces that the player holds. If they cannot be used in the bag, calls the action at once.
    void UseItem();
    void ReqExchangeCopper(int count);
    bool IsPaid() const { return mIsPaid; }  // the player has paid, and the goods are on their way
    void Dispose();                          // drops the offer

    void Reset() override;

private:
    struct Replies;
    void Offer(int itemId, int64_t needed, Action action);
    bool IsBuying() const;
    void OnRefused(const RefusedEvent& event);
    void OnOwned();
    void OnCharacterData(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void Invoke();

    const ::ItemBase* UseItemBase = nullptr;
    int64_t mNeeded = 0;
    int64_t mHeld = 0;  // what the player owned when the offer was last shown, or the use was requested
    bool mIsForUse = false;
    Msg::EMdfCharDataFlag mEMdfCharDataFlag{};
    bool Underway = false, mIsPaid = false;
    Requests::Wait mUse;  // for the last request to use the item; empty: none was sent, or it was refused
    Action mAction;
    SendOnce mExchange{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
