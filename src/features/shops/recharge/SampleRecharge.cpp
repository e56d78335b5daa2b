// Sample data for what costs real money.
#include "clock/HeartBeatController.h"
#include "features/shops/recharge/ContinuousRechargeWnd.h"
#include "features/shops/recharge/FirstRechargeWnd.h"
#include "features/shops/recharge/RandomRechargeWnd.h"
#include "features/shops/recharge/RechargeController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/RechargeCommands.h"
#include "startup/basics/Spans.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

void SetState(int recharge, int gift) {
    ReceiveCommand<L2C_RechargeStateUpdate>([=](auto& state) {
        state.RechargeState = recharge;
        state.RechargeGiftState = gift;
        state.RechargeGift3Id = 2;
    });
}

const SampleData sOffers{[] {
    const int64_t now = HeartBeatController::MSecond();
    ReceiveCommand<L2C_RechargeCardInfo>([&](auto& cards) { cards.MonthlyCardZEndTime = now + 300 * kHour; });
    ReceiveCommand<L2C_RechargeInfo>([](auto& info) { info.IsFirstTmpId = {1, 2}; });
    ReceiveCommand<L2C_RechargeGiftInfo>([](auto& info) { info.IsFirstTmpId = {2}; });
    ReceiveCommand<L2C_RechargeLimitGiftInfoCmd>([&](auto& info) {
        for (const int id : {1, 3}) {
            auto& gift = info.Gifts.emplace_back(std::make_shared<Msg::LimitGift>());
            gift->Id = id;
            gift->EndTime = now + id * kHour;
        }
    });
}};

const SampleWindow<RandomRechargeWnd> sGift{3};
const SampleWindow<FirstRechargeWnd> sFirst{[] {
    SetState(RechargeController::NothingPaid, 0);
    Game::WindowsMgr().ShowWindow<FirstRechargeWnd>(0);
}};
const SampleWindow<ContinuousRechargeWnd> sNext{[] {
    SetState(RechargeController::RewardTaken, 1);
    Game::WindowsMgr().ShowWindow<ContinuousRechargeWnd>();
}};

}  // namespace

}  // namespace VurHotfixRunTime
