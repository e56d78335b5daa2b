// Sample data for the pages of the welfare window.
#include "clock/HeartBeatController.h"
#include "features/events/welfare/DailySignRewardWnd.h"
#include "features/events/welfare/WelfareWnd_CDKEY.h"
#include "features/events/welfare/WelfareWnd_DailyCheck.h"
#include "features/events/welfare/WelfareWnd_DailySurprise.h"
#include "features/events/welfare/WelfareWnd_Invest.h"
#include "features/events/welfare/WelfareWnd_LevelReward.h"
#include "features/events/welfare/WelfareWnd_LimitGift.h"
#include "features/events/welfare/WelfareWnd_OnlineReward.h"
#include "features/events/welfare/WelfareWnd_Supply.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Items.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/SignCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

// The data takes the form of server replies, of the same types that SignController and
// OnlineRewardController handle, so the pages read it from the controllers as they would in play.
const SampleData sMonth{[] {
    ReceiveCommand<L2C_RspSignInfo>([](auto& sign) {
        // Eight rewards taken and day 9 waiting: the sign-in page shows days 1 to 8 as taken, day
        // 9 as ready and the rest as not yet due.
        sign.Days = 8;
        sign.DayCount = 39;
        sign.IsSign = true;
        sign.CurDay = 9;
    });
    ReceiveCommand<L2C_LevelRewardInfoCommand>([](auto& levels) {
        for (const auto& row : LevelRewardBaseManager::instance().Rows()) {
            auto& level = Records::Add(levels.Info);
            level.Tid = row.ID;
            // The comparison gives 1 for rows with an ID below 3 and 0 for the others.
            level.State = row.ID < 3;
        }
    });
    ReceiveCommand<L2C_OnlineRewardInfoCommand>([](auto& online) {
        online.RewardState = {2, 2, 1, 0, 0, 0};
        // With the login set to now and 1,500,000 milliseconds before it, OnlineTime() starts at
        // 1500 seconds, or 25 minutes, and counts on from there.
        online.LoginTime = HeartBeatController::MSecond();
        online.OnlineTime = 1'500'000;
    });
}};

// Offers a lunch, a free pack, an investment plan on its third day, and two reached recharge targets.
const SampleData sOffers{[] {
    const int64_t now = HeartBeatController::MSecond();
    ReceiveCommand<L2C_PowerReturnInfo>([](auto& meals) { meals.State = {2, 1, 0}; });
    ReceiveCommand<L2C_RechargeStoreInfo>([](auto& store) {
        for (const auto& row : RechargeStoreBaseManager::instance().Rows()) Records::Add(store.Grid).Id = row.id;
    });
    ReceiveCommand<L2C_InvestInfo>([now](auto& info) {
        info.IsShow = true;
        auto& plan = Records::Add(info.Invest);
        plan.Id = 1;
        // 50 hours are two full days and two hours, so the plan is in its third day; the first two
        // states are nonzero, which the page shows as taken.
        plan.StartTime = now - 50 * kHour;
        plan.State = {1, 1, 0, 0, 0, 0, 0};
    });
    ReceiveCommand<L2C_RechargeCountReward>([now](auto& info) {
        info.IsShow = true;
        info.Id = 1;
        // Six entries are the least that WelfareWnd_DailySurprise accepts: five boxes and the
        // great prize.
        info.State = {2, 1, 0, 0, 0, 0};
        // Payments are in hundredths, so this shows as 36.
        info.HadRecharge = 3600;
        info.StateIdx = 3;
        info.EndTime = now + 80 * kHour;
        // The free reward is an optional part of the reply; without this object ShowDaily() leaves
        // out its box.
        info.FreeReward = std::make_shared<Msg::RechargeCountBox>();
        info.FreeReward->State = 1;
    });
}};

// The tab is a template argument so that each page gets a plain function without parameters. The
// numbers must match those in the pages' TabPage entries, such as 5 for WelfareWnd_DailySurprise.
template <int Tab>
WindowBase* OpenPage() {
    return OpenWindow("WelfareWnd", Tab);
}
const SampleWindow<WelfareWnd_DailyCheck> sSign{&OpenPage<0>};
const SampleWindow<WelfareWnd_LevelReward> sLevels{&OpenPage<1>};
const SampleWindow<WelfareWnd_OnlineReward> sOnline{&OpenPage<2>};
const SampleWindow<WelfareWnd_Supply> sMeals{&OpenPage<3>};
const SampleWindow<WelfareWnd_DailySurprise> sSurprise{&OpenPage<5>};
const SampleWindow<WelfareWnd_Invest> sPlans{&OpenPage<7>};
const SampleWindow<WelfareWnd_LimitGift> sGifts{&OpenPage<8>};
const SampleWindow<WelfareWnd_CDKEY> sCode{&OpenPage<9>};
// This window is not opened as a tab of WelfareWnd, so it is shown directly and gets its one item,
// with a count of 60, as an argument.
const SampleWindow<DailySignRewardWnd> sReward{[] {
    DailySignRewardWnd::Items items;
    auto& item = Records::Add(items);
    item.Count = 60;
    item.Item = std::make_shared<Msg::Item>();
    item.Item->ItemId = 101002;
    return Game::WindowsMgr().ShowWindow<DailySignRewardWnd>(items);
}};

}  // namespace

}  // namespace VurHotfixRunTime
