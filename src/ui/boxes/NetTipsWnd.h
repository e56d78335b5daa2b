#pragma once
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

// A question about the connection: it stands above the loading screens.
class NetTipsWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    NetTipsWnd() { SetWindowType(EWindowType::Loading); }
    const char* BundleName() const override { return "NetTipsWnd"; }
    static void ShowNetBox(EStyle style, const std::string& content, Handle confirmHandle = {},
                           Handle cancelHandle = {});
};

}  // namespace VurHotfixRunTime
