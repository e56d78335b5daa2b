/*
 * Fills the week's cells from the controller's login record and the reward table. AfterShow finds
 * the week and today's place in it, then hands the days with their states to ShowDay. A claim goes
 * to the controller, and the LoginGiftEvent that follows its reply closes the window.
 */
#include "features/events/weeks/SevenLoginWnd.h"

#include "features/events/weeks/LoginRewardController.h"
#include "protocol/LoginReward.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SevenLoginWnd, WindowBase>();

void SevenLoginWnd::AfterInit() {
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Close", [this] { Close(); });
}

// Shows the week's gifts. From the second week on, they are the same every week.
void SevenLoginWnd::AfterShow() {
    constexpr int kWeek = 7;
    Listen<LoginGiftEvent>(&SevenLoginWnd::Close);
    const auto& controller = Game::Get<LoginRewardController>();
    const auto* info = controller.LoginRewardInfo();
    if (!info) return;
    // Brings the login day into 1 to 7: day 7 gives 13 % 7 + 1 = 7, and day 8 gives 14 % 7 + 1 =
    // 1.
    const int today = (info->Day + kWeek - 1) % kWeek + 1;
    const bool isFirst = info->Day <= kWeek;
    SetActive("SecondWeek", !isFirst);
    const auto& days = Find("DayList")->Children();
    for (int day = 1; day <= kWeek; ++day) {
        // The argument runs from 0 to 6 in the first week and from 7 to 13 in later ones.
        const auto* row = LoginRewardBaseManager::instance().Get((isFirst ? 0 : kWeek) + day - 1);
        // A day beyond the children of DayList uses the node 7DayItem; with six children, that is
        // day 7.
        engine::Node* cell = day <= std::ssize(days) ? days[static_cast<size_t>(day) - 1].get() : Find("7DayItem");
        // Earlier days are shown as taken, since HadGet() speaks only for today.
        const bool isTaken = day < today || (day == today && controller.HadGet());
        if (row) ShowDay(cell, *row, isTaken ? EClaim::Taken : day == today ? EClaim::Ready : EClaim::NotYet);
    }
}

void SevenLoginWnd::ShowDay(engine::Node* cell, const ::LoginRewardBase& row, EClaim state) {
    constexpr int kToday = 21;
    constexpr ClaimCell::Marks kMarks{.ready = "Today", .taken = "GetBg"};
    const auto claim = [] { Game::Get<LoginRewardController>().ReqLoginRewardGet(); };
    ClaimCell::Show(cell, {.state = state, .reward = row.rewardbaseID, .claim = claim}, kMarks);
    engine::Node* place = Find("EffectRoot", cell);
    mEffects->ClearItemEffect(place);
    if (state == EClaim::Ready) mEffects->PlayEffect(kToday, place);
}

}  // namespace VurHotfixRunTime
