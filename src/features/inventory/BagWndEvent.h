#pragma once
#include "standard.h"

namespace Msg {
struct Bag;
struct L2C_EquipMix;
struct L2C_SkinChange;
struct L2C_SkinInfo;
struct Slot;
enum class BagTag : int32_t;
}  // namespace Msg

// Events about the player's items. Those without data only say that something has changed: ask the controllers.
namespace VurHotfixRunTime::BagWndEvent {

struct BagData {  // a whole bag came, or its size changed
    Msg::BagTag key;
    std::shared_ptr<const Msg::Bag> former = nullptr;  // the bag that a whole new one has replaced
};

struct BagUpdateData {
    Msg::BagTag key;
    std::vector<std::shared_ptr<Msg::Slot>> DataInfo;  // the changed slots; one without an item is empty now
};

struct BagSell {};
struct GemSynthetic {};
struct EquipRecycle {};
struct EquipGemUpdate {};  // a gem was set in a piece, or taken out
struct BagDarkGolden {};
struct ItemLockEvent {};

struct EquipMixture {  // answers ReqEquipMix, also with a refusal
    std::shared_ptr<Msg::L2C_EquipMix> cmd;
};

struct L2C_SkinInfoEvent {
    std::shared_ptr<Msg::L2C_SkinInfo> data;
};
struct L2C_SkinChangeEvent {
    std::shared_ptr<Msg::L2C_SkinChange> data;
};

struct L2C_BagSettleNotifyEvent {};  // a run's loot waits to be sorted out
struct L2C_BagSettleEvent {};

}  // namespace VurHotfixRunTime::BagWndEvent
