#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Sets which kinds of chat the player wants to hear. Closing the window tells the server.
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
