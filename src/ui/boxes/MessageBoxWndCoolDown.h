#pragma once
#include "startup/basics/TimeManager.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

// A question that closes when the time on its button is up; then neither handle runs. It is shown at once and never
// waits behind others.
class MessageBoxWndCoolDown final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    static void ShowMsgBox(const std::string& content, int cooldown, Handle confirmHandle, Handle cancelHandle);

protected:
    void Update(float deltaTime) override;

private:
    void Count(int cooldown);
    void ShowSeconds(int seconds);
    TimeManager::TimerSpawnHelp mTimer;
};

}  // namespace VurHotfixRunTime
