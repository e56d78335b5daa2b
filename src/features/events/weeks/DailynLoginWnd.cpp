/*
 * Shows the gift named by the controller's login record and sends the claim when the button is
 * pressed. The window closes on LoginGiftEvent, which the controller fires once the server has
 * answered the claim.
 */
#include "features/events/weeks/DailynLoginWnd.h"

#include "features/events/weeks/LoginRewardController.h"
#include "protocol/LoginReward.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DailynLoginWnd, WindowBase>();
// The press leads to the controller, whose OpenGifts opens SevenLoginWnd, not this window.
static const HubButton sButton{{.name = "Button_DailynLogin",
                                .press = [] { Game::Get<LoginRewardController>().ReqLoginRewardInfo(true); },
                                .unlock = {{ClientBuildingType::LoginReward}}}};

void DailynLoginWnd::AfterInit() {
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button",
                       [this] { mTaking.Press([&] { Game::Get<LoginRewardController>().ReqLoginRewardGet(); }); });
}

void DailynLoginWnd::AfterShow() {
    Listen<LoginGiftEvent>(&DailynLoginWnd::Close);
    const auto& controller = Game::Get<LoginRewardController>();
    const auto* info = controller.LoginRewardInfo();
    const auto* row = info ? LoginRewardBaseManager::instance().FindOrLog(info->TmpId) : nullptr;
    // Without a record or a table row there is nothing to claim, so the button is hidden, as it is
    // after today's claim.
    SetActive("Button", row && !controller.HadGet());
    if (row) ClaimCell::Show(Find("Item"), {.reward = row->rewardbaseID});
}

}  // namespace VurHotfixRunTime
