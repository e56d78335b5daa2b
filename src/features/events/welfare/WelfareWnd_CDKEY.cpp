/*
 * Sends the gift code that the player typed in, after trimming it and checking that it is not
 * empty and that three seconds have passed since the last one.
 */
#include "features/events/welfare/WelfareWnd_CDKEY.h"

#include "clock/HeartBeatController.h"
#include "features/events/welfare/CDKEYController.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "protocol/CDKEYCommands.h"
#include "startup/basics/Utility.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_CDKEY, WindowBase>();
static const TabPage sPage{
    "WelfareWnd_CDKEY", "WelfareWnd", 9, {.isShown = IsFunctionOpen<ClientBuildingType::Welfare, 9>}};

void WelfareWnd_CDKEY::AfterInit() {
    RegisterEventClick("Button_Mid", [this] { OnRedeem(); });
}

void WelfareWnd_CDKEY::OnRedeem() {
    constexpr int kNone = 787, kTooSoon = 31006;
    constexpr int64_t kPause = 3000;
    const std::string code(Utility::Text::Trim(Find<engine::InputField>("FillInCDKEY")->Value()));
    if (code.empty()) return TipsWnd::ShowText(kNone);
    const int64_t now = HeartBeatController::MSecond();
    // If the last code went out 2000 milliseconds ago, the player gets a tip instead; the typed
    // text is left as it is.
    if (now - lastTime < kPause) return TipsWnd::ShowText(kTooSoon);
    const auto redeem = [&code] { Game::Get<CDKEYController>().ReqCdKeyGetReward(code); };
    // The time is noted only if the code was really sent, so an ignored press does not lengthen
    // the pause.
    if (mRedeeming.SendAwaiting<L2C_RspCdKeyGetRewardCommand>(redeem)) lastTime = now;
}

}  // namespace VurHotfixRunTime
