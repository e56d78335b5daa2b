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

// Offers a player who lacks something to buy what is missing, or to use what he holds; then what he wanted goes on. The
// offer follows what he owns while it stands. WithEnough in ui/shared/Checks.h is the short way here.
//
//   Game::Get<BuyingTipsController>().UseItems(kTea, 1, [this] { Enter(); }, Msg::EMdfCharDataFlag::Vp);
//
// One request at a time; closing the window drops it.
class BuyingTipsController final : public VurHotfixFramework::ControllerBase {
public:
    using Action = std::function<void()>;

    // Offers pieces of an item, or copper for gold, until so many are owned. The action goes on by itself then,
    // wherever they came from.
    void BuyItems(int itemId, int64_t needed, Action action);
    // Offers to use so many pieces of an item. Those that are bought for it are used at once. What their use changes of
    // the character is what is waited for; without it, that the pieces are gone.
    void UseItems(int itemId, int useCount, Action action, Msg::EMdfCharDataFlag changes = {});

    // Notes that these goods, a row of StoreBase, were bought. False when the offer is for others, or there is none.
    bool TakeBought(int goods);

    // ---- For the window
    // Uses the pieces that are held. What cannot be used in the bag is left to the action, which goes on at once.
    void UseItem();
    void ReqExchangeCopper(int count);
    bool IsPaid() const { return mIsPaid; }  // and what was bought is on its way
    void Dispose();                          // forgets the request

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
    int mUse = 0;  // the number of the request that uses the pieces
    Action mAction;
    SendOnce mExchange{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
