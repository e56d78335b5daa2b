// Sample data for the windows of limited-time activities.
#include "clock/HeartBeatController.h"
#include "features/events/activities/WelfareWnd_FlashSale.h"
#include "features/events/activities/WelfareWnd_IntegralTask.h"
#include "features/events/activities/WelfareWnd_NewYearFollowerGift.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/WishingWellCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Recharge.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

void Open(auto& info, int64_t left = 5 * kDay) {
    info.IsOpen = true;
    info.Start = HeartBeatController::MSecond() - 2 * kDay;
    info.End = HeartBeatController::MSecond() + left;
}

const SampleData sActivities{[] {
    ReceiveCommand<L2C_ActWishInfo>([](Msg::L2C_ActWishInfo& well) {
        Open(well);
        well.WishId = {1, 7, 10};
        well.Cost = std::make_shared<Msg::WishCost>();
        well.Cost->ItemId = 101002;
        well.Cost->Cost = 50;
    });
    ReceiveCommand<L2C_ActTreeInfo>([](Msg::L2C_ActTreeInfo& tree) {
        Open(tree, kDay / 2);
        tree.RmbCount = 68;
        tree.InfoIdx = 1;
        for (int step = 0; step < 5; ++step) {
            auto& one = Records::Add(tree.Info);
            one.RmbVal = 30 * step;
            one.GoldNeed = 100 * (step + 1);
            one.State = step == 0;
        }
    });
    ReceiveCommand<L2C_ActTreeRecord>([](Msg::L2C_ActTreeRecord& news) {
        for (const char* name : {"沈三更", "白露", "燕小七"}) {
            auto& record = Records::Add(news.Record);
            record.Name = name;
            record.Goldnum = 100;
            record.Rate = 1.8f;
            record.GoldAdd = 180;
        }
    });
    ReceiveCommand<L2C_ActDropExchangeInfoCommand>([](auto& info) {
        Open(info);
        info.ActId = 1;
    });
    ReceiveCommand<L2C_ActScoreExchangeInfoCommand>([](auto& info) {
        Open(info, kDay / 2);
        info.ActId = 1;
        info.Score = 1250;
    });
}};

const SampleData sWelfare{[] {
    ReceiveCommand<L2C_ActStoreInfo>([](Msg::L2C_ActStoreInfo& sale) {
        Open(sale);
        for (const auto& row : RechargeStore2BaseManager::instance().Rows()) {
            auto& goods = Records::Add(sale.Good);
            goods.Id = row.id;
            goods.Count = row.id == 3 ? 0 : row.num;
        }
    });
    ReceiveCommand<L2C_ActLoginInfoCommand>([](Msg::L2C_ActLoginInfo& info) {
        Open(info);
        for (const auto& row : LoginActivityBaseManager::instance().Rows()) {
            auto& day = Records::Add(info.State);
            day.Id = row.day;
            day.Flag = std::max(3 - row.day, 0);
        }
    });
    ReceiveCommand<L2C_ActIntergralInfo>([](Msg::L2C_ActIntergralInfo& info) {
        info.Score = 74;
        info.ActEvent = std::make_shared<Msg::ActEvent>();
        info.ActEvent->StartTime = HeartBeatController::MSecond() - 2 * kDay;
        info.ActEvent->EndTime = HeartBeatController::MSecond() + 5 * kDay;
        for (const auto& [score, wood] : {std::pair{20, 0}, {60, 0}, {120, 1}, {200, 1}, {300, 2}}) {
            auto& chest = Records::Add(info.ActEvent->Reward);
            chest.RewardId = 15901;
            chest.RewardScore = score;
            chest.RewardState = score == 20 ? 2 : score == 60;
            chest.RewardType = wood;
        }
        for (const auto& row : ActIntegralEventBaseManager::instance().Rows()) {
            auto& goal = Records::Add(info.Event);
            goal.EventId = row.id;
            goal.EventType = row.type > 10 ? 1 : 2;
            goal.State = row.id % 3;
            goal.Count = goal.State ? row.count : 0;
        }
    });
}};

const SampleWindow<WelfareWnd_IntegralTask> sPoints{[] { return OpenWindow("WelfareWnd", 4); }};
const SampleWindow<WelfareWnd_NewYearFollowerGift> sLogins{[] { return OpenWindow("WelfareWnd", 6); }};
const SampleWindow<WelfareWnd_FlashSale> sSale{[] { return OpenWindow("WelfareWnd", 10); }};

}  // namespace

}  // namespace VurHotfixRunTime
