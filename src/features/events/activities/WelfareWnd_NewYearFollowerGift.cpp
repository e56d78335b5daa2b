#include "features/events/activities/WelfareWnd_NewYearFollowerGift.h"

#include "features/events/activities/ActLoginController.h"
#include "features/remind/RemindController.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/rewards/GoalRow.h"

namespace VurHotfixRunTime {

static ActLoginController& LoginGifts() { return Game::Get<ActLoginController>(); }

static const auto sType = Describe<WelfareWnd_NewYearFollowerGift, WindowBase>();
static const TabPage sPage{"WelfareWnd_NewYearFollowerGift",
                           "WelfareWnd",
                           6,
                           {.isShown = [] { return LoginGifts().OpenState(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_10>}};

void WelfareWnd_NewYearFollowerGift::AfterShow() {
    Listen<ActLoginInfoEvent>(&WelfareWnd_NewYearFollowerGift::Refresh);
    LoginGifts().ReqActLoginInfo();
    Refresh();
}

void WelfareWnd_NewYearFollowerGift::Refresh() {
    constexpr int kNthDay = 12189, kTooFew = 31098;
    SetText("TimeText", DateRange(LoginGifts().GetActivity().Begin(), LoginGifts().GetActivity().End()));
    mDays.Fill(LoginActivityBaseManager::instance().Rows(), &LoginActivityBase::day,
               [](engine::Node* cell, const LoginActivityBase& row) {
                   GoalRow::Show(cell, {.name = CommonHelper::Format(kNthDay, row.day),
                                        .state = LoginGifts().StateOf(row.day),
                                        .reward = row.rewardbaseID,
                                        .claim = [day = row.day] { LoginGifts().ReqActLoginGet(day); },
                                        .go = [] { TipsWnd::ShowText(kTooFew); }});
               });
}

}  // namespace VurHotfixRunTime
