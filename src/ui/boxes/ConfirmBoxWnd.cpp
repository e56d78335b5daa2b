/*
 * Asks a question with a toggle that can silence its kind. The filling of the window is packed
 * into a function and handed to Ask, so it runs only when the question's turn comes. On
 * confirming, the toggle is handled first, then the caller's handler.
 */
#include "ui/boxes/ConfirmBoxWnd.h"

#include "engine/ui/Controls.h"
#include "framework/registry/Registry.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ConfirmBoxWnd, WindowBase>();

constexpr int kNotAgainToday = 12191;

}  // namespace

void ConfirmBoxWnd::AfterInit() {
    BoxWnd::AfterInit();
    mHint = Find<engine::Toggle>("hint");
    mHintText = Find<engine::Text>("Label", Find("hint"));
}

void ConfirmBoxWnd::ShowConFirmBox(const std::string& content, int setting, Handle confirmHandle, Handle cancelHandle,
                                   EStyle, const std::string& hint) {
    // Captures by value: the question may wait long after the caller's arguments are gone.
    const auto fill = [=](WindowBase& window) {
        auto& box = static_cast<ConfirmBoxWnd&>(window);
        // Reads the toggle before the handler runs: the handler may open the box for another question.
        const auto confirm = [&box, setting, confirmHandle] {
            if (setting != None && box.mHint->IsOn()) Features::SilenceTip(setting);
            if (confirmHandle) confirmHandle();
        };
        box.SetShowData(cancelHandle ? EStyle::All : EStyle::Confirm, content, confirm, cancelHandle);
        // A tick left from an earlier question must not silence this one.
        box.mHint->SetOn(false);
        box.mHintText->SetText(hint == "今日不再提示" ? CommonHelper::GetTranslate(kNotAgainToday, hint) : hint);
    };
    Ask([fill] { Game::WindowsMgr().ShowWindowThen<ConfirmBoxWnd>(fill); });
}

}  // namespace VurHotfixRunTime
