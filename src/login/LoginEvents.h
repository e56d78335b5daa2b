#pragma once
#include "standard.h"

namespace Msg {
struct L2C_DelRole;
}

namespace VurHotfixRunTime {

namespace CreateRoleWndEvent {
// Fired for a new account: the login window fills in its name and password.
struct RegisteredAttr {
    std::string mAccount, mPassword;
};
struct UpdatePlayerAttr {};
}  // namespace CreateRoleWndEvent

// The events between the pages of the role window.
namespace CreateRoleEvent {
// Fired when the window has to show another class.
struct SlecetRoleEvent {
    int SelectID = 0;  // the class's unit
    uint32_t SkinID = 0;
    bool IsTransfer = false;  // whether to show the role as in its second life or later
};
// Fired when the wheel of classes has come to rest at a slot.
struct SlecetRoleIndexEvent {
    int Index = 0;
};
// Fired to go to the page where roles are created, or back to the list.
struct GotoWndEvent {
    bool IsCreate = false;
};
}  // namespace CreateRoleEvent

// Fired when the server has answered a deletion; or, with Update, when a deleted role can no longer be taken back.
struct DelRoleEvent {
    std::shared_ptr<Msg::L2C_DelRole> _DelRole;
    bool Update = false;
    int64_t playerId = 0;
};

}  // namespace VurHotfixRunTime
