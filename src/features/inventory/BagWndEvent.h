#pragma once
#include "standard.h"

namespace Msg {
struct L2C_EquipMix;
struct L2C_SkinChange;
struct L2C_SkinInfo;
struct Slot;
enum class BagTag : int32_t;
}  // namespace Msg

// What happens to the player's items. Those without data say that the bags have changed; who listens asks them again.
namespace VurHotfixRunTime::BagWndEvent {

struct BagData {  // a whole bag came, or its size changed
    Msg::BagTag key;
};

struct BagUpdateData {
    Msg::BagTag key;
    std::vector<std::shared_ptr<Msg::Slot>> DataInfo;  // what has changed: one without an item was emptied
};

struct BagSell {};
struct GemSynthetic {};
struct EquipRecycle {};
struct EquipGemUpdate {};  // a gem went in or out
struct BagDarkGolden {};
struct ItemLockEvent {};

struct EquipMixture {  // or refused
    std::shared_ptr<Msg::L2C_EquipMix> cmd;
};

struct L2C_SkinInfoEvent {
    std::shared_ptr<Msg::L2C_SkinInfo> data;
};
struct L2C_SkinChangeEvent {
    std::shared_ptr<Msg::L2C_SkinChange> data;
};

struct L2C_BagSettleNotifyEvent {};  // a run's spoils wait to be sorted out
struct L2C_BagSettleEvent {};

}  // namespace VurHotfixRunTime::BagWndEvent
