// The welfare window half way through a month, to look at without a server.
#include "clock/HeartBeatController.h"
#include "features/events/welfare/DailySignRewardWnd.h"
#include "features/events/welfare/WelfareWnd_CDKEY.h"
#include "features/events/welfare/WelfareWnd_DailyCheck.h"
#include "features/events/welfare/WelfareWnd_LevelReward.h"
#include "features/events/welfare/WelfareWnd_OnlineReward.h"
#include "framework/ReceiveCommand.h"
#include "framework/Records.h"
#include "protocol/Items.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/SignCommands.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sMonth{[] {
    ReceiveCommand<L2C_RspSignInfo>([](auto& sign) {
        sign.Days = 8;
        sign.DayCount = 39;
        sign.IsSign = true;
        sign.CurDay = 9;
    });
    ReceiveCommand<L2C_LevelRewardInfoCommand>([](auto& levels) {
        for (const auto& row : LevelRewardBaseManager::instance().Rows()) {
            auto& level = Records::Add(levels.Info);
            level.Tid = row.ID;
            level.State = row.ID < 3;
        }
    });
    ReceiveCommand<L2C_OnlineRewardInfoCommand>([](auto& online) {
        online.RewardState = {2, 2, 1, 0, 0, 0};
        online.LoginTime = HeartBeatController::MSecond();
        online.OnlineTime = 1'500'000;
    });
}};

template <int Tab>
WindowBase* OpenPage() {
    return OpenWindow("WelfareWnd", Tab);
}
const SampleWindow<WelfareWnd_DailyCheck> sSign{&OpenPage<0>};
const SampleWindow<WelfareWnd_LevelReward> sLevels{&OpenPage<1>};
const SampleWindow<WelfareWnd_OnlineReward> sOnline{&OpenPage<2>};
const SampleWindow<WelfareWnd_CDKEY> sCode{&OpenPage<9>};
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
