#pragma once
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

// A question about the connection, which goes on meanwhile: it stands above everything, and it can wait for its answer
// as long as it likes. Who closes it goes on, too, as with the confirm button.
class NetTipsWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    NetTipsWnd() { SetWindowType(EWindowType::SystemNotice); }
    static void ShowNetBox(EStyle style, const std::string& content, Handle confirmHandle = {},
                           Handle cancelHandle = {});
    // The connection has answered it. What waits behind it is asked all the same.
    static void Withdraw();

protected:
    void OnClose() override { OnConfirm(); }
};

}  // namespace VurHotfixRunTime
