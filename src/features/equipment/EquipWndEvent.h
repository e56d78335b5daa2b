#pragma once
#include "standard.h"

namespace Msg {
struct L2C_BagChipMixed;
struct L2C_BagEquipWash;
struct L2C_OrnamentBatchWash;
}  // namespace Msg

// Events that tell what the smith has done. The piece itself changes with the bags' or the follower's update.
namespace VurHotfixRunTime::EquipWndEvent {

struct EquipIntensify {
    static constexpr int32_t kFailed = 0, kRaised = 1, kRefused = -1;
    int32_t success;
};
struct EquipMelting {};
struct OrnamentsIntensify {
    int32_t RetCode;
};
struct OrnamentsWash {};
struct OrnamentBatchWash {
    std::shared_ptr<const Msg::L2C_OrnamentBatchWash> m_Data;
};
struct RspBagChipMixed {
    std::shared_ptr<const Msg::L2C_BagChipMixed> m_Data;
};
struct RspBagEquipWash {
    std::shared_ptr<const Msg::L2C_BagEquipWash> m_Data;
};

}  // namespace VurHotfixRunTime::EquipWndEvent
