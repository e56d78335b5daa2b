#pragma once
#include "standard.h"

namespace Msg {
struct L2C_DelRole;
}

namespace VurHotfixRunTime {

namespace CreateRoleWndEvent {
// A new account: the login window fills its fields.
struct RegisteredAttr {
    std::string mAccount, mPassword;
};
struct UpdatePlayerAttr {};
}  // namespace CreateRoleWndEvent

// What the pages of the role window tell each other.
namespace CreateRoleEvent {
// Another class is to be seen.
struct SlecetRoleEvent {
    int SelectID = 0;  // its unit
    uint32_t SkinID = 0;
    bool IsTransfer = false;  // shown as after a lineage transfer
};
// The wheel of classes came to rest at this slot.
struct SlecetRoleIndexEvent {
    int Index = 0;
};
// To the page where roles are created, or to the list.
struct GotoWndEvent {
    bool IsCreate = false;
};
}  // namespace CreateRoleEvent

// The server answered about a deletion; or, with Update, a role's time has run out.
struct DelRoleEvent {
    std::shared_ptr<Msg::L2C_DelRole> _DelRole;
    bool Update = false;
    int64_t playerId = 0;
};

}  // namespace VurHotfixRunTime
