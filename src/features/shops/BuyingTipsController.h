#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

struct ItemBase;

namespace Msg {
enum class EMdfCharDataFlag : int32_t;
}

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}
namespace StoreWndEvent {
struct StoreBuyEvent;
}

// Helps a player who lacks something: he uses what he holds, buys what is missing, or changes gold into copper, and
// then what he wanted goes on. WithEnough in ui/shared/Checks.h is the short way here.
//
//   Game::Get<BuyingTipsController>().UseItems(kTea, 1, [this] { Enter(); }, Msg::EMdfCharDataFlag::Vp);
//
// One request at a time; closing the window drops it.
class BuyingTipsController final : public VurHotfixFramework::ControllerBase {
public:
    using Action = std::function<void()>;

    // So many pieces of an item. What their use changes of the character is what is waited for; without it, a change of
    // the bags.
    void UseItems(int itemId, int useCount, Action action, Msg::EMdfCharDataFlag changes = {});
    void ExchangeCopper(int64_t amount, Action action);

    // Whether these goods, a row of StoreBase, are what is wanted now.
    bool IsFor(int goods) const;

    // ---- For the window
    // Uses the pieces that are held. False when that cannot be; then what was wanted goes on at once.
    bool UseItem();
    void ReqExchangeCopper(int count);
    bool IsPaid() const { return mIsPaid; }  // and what was bought is on its way
    void Dispose();                          // forgets the request

    void Reset() override;

private:
    struct Replies;
    void Begin(Action action);
    void AwaitUse();
    void OnGoods();
    void OnStoreBuy(const StoreWndEvent::StoreBuyEvent& event);
    void AwaitGoods();
    void OnOwned();
    void OnCharacterData(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void Invoke();

    const ::ItemBase* UseItemBase = nullptr;
    int UseCount = 0;
    Msg::EMdfCharDataFlag mEMdfCharDataFlag{};
    bool Underway = false, mIsPaid = false;
    int mGoods = 0;  // what is bought, and when so many are owned, it has come
    int64_t mEnough = 0;
    Action mAction;
    SendOnce mExchange{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
