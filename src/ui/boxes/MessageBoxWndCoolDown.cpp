/*
 * Asks a question that closes itself when the count on its confirm button runs out. It opens the
 * window directly, not through Ask, so it does not wait for another box. Update must keep running,
 * since it drives the timer.
 */
#include "ui/boxes/MessageBoxWndCoolDown.h"

#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<MessageBoxWndCoolDown, WindowBase>();

constexpr int kConfirmIn = 31125;
constexpr int kCountdown = 0;  // the timer's number

}  // namespace

void MessageBoxWndCoolDown::ShowMsgBox(const std::string& content, int cooldown, Handle confirmHandle,
                                       Handle cancelHandle) {
    auto* box = Game::WindowsMgr().ShowWindow<MessageBoxWndCoolDown>();
    box->SetShowData(EStyle::All, content, std::move(confirmHandle), std::move(cancelHandle));
    box->Count(cooldown);
}

void MessageBoxWndCoolDown::Count(int cooldown) {
    ShowSeconds(cooldown);
    // For a cooldown of 3, the button shows 3 at once, then 2 and 1, and the third tick closes the
    // box.
    mTimer.AddTimer(1, kCountdown, [this, left = cooldown - 1](int) mutable {
        if (left < 1) {
            mTimer.RemoveTimer(kCountdown);
            // Running out of time runs neither the confirm nor the cancel handler.
            return OnClose();
        }
        ShowSeconds(left--);
    });
}

void MessageBoxWndCoolDown::ShowSeconds(int seconds) {
    mConfirmText->SetText(CommonHelper::Format(kConfirmIn, seconds));
}

void MessageBoxWndCoolDown::Update(float deltaTime) { mTimer.Update(); }

}  // namespace VurHotfixRunTime
