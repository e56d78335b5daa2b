#pragma once
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

// A question about the connection, shown above everything. The client keeps trying to connect, so the question can
// stay open for any time. Closing it does the same as the confirm button.
class NetTipsWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    NetTipsWnd() { SetWindowType(EWindowType::SystemNotice); }
    static void ShowNetBox(EStyle style, const std::string& content, Handle confirmHandle = {},
                           Handle cancelHandle = {});
    // Closes the question because the connection works again. Other questions that wait are still asked.
    static void Withdraw();

protected:
    void OnClose() override { OnConfirm(); }
};

}  // namespace VurHotfixRunTime
