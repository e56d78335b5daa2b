#pragma once
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

// A question about the connection: it stands above the loading screens.
class NetTipsWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    NetTipsWnd() { SetWindowType(EWindowType::Loading); }
    static void ShowNetBox(EStyle style, const std::string& content, Handle confirmHandle = {},
                           Handle cancelHandle = {});
};

}  // namespace VurHotfixRunTime
