#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Which kinds of chat the player wants to hear. Closing it tells the server.
class ChatSystemWnd final : public WindowBase {
public:
    ChatSystemWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnCloseBtn();
};

}  // namespace VurHotfixRunTime
