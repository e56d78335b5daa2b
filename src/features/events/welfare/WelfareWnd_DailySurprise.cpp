#include "features/events/welfare/WelfareWnd_DailySurprise.h"

#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "protocol/Recharge.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/ClaimCell.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_DailySurprise, WindowBase>();
static const TabPage sPage{"WelfareWnd_DailySurprise", "WelfareWnd", 5,
                           {.isShown = [] { return Game::Get<RechargeController>().isRewarShow(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_5>}};

namespace {

using Msg::RechargeCountType;

constexpr size_t kBoxes = 5;
constexpr ClaimCell::Marks kChest{.ready = "Message", .taken = "Open", .closed = "Close"};

RechargeController& Mine() { return Game::Get<RechargeController>(); }

std::function<void()> Claim(int index, RechargeCountType type) {
    return [=] { Mine().C2L_RechargeCountRewardGet(index, type); };
}

// One of the lists that the table writes one after the other; the last one for those beyond.
std::vector<ItemPair> ListOf(const std::string& text, int index) {
    const auto lists = ParsePairGroups(text);
    if (lists.empty()) return {};
    return lists[std::min(static_cast<size_t>(std::max(index, 0)), lists.size() - 1)];
}

}  // namespace

void WelfareWnd_DailySurprise::AfterInit() {
    RegisterEventClick("Button_Mid", [this] {
        OpenWindow("RechargeWnd");
        ParentWindow()->Close();
    });
}

void WelfareWnd_DailySurprise::AfterShow() {
    Listen<RechargeWndEvent::L2C_RechargeCountRewardEvent>(&WelfareWnd_DailySurprise::Referensh);
    Mine().C2L_RechargeCountReward();
    Referensh();
}

void WelfareWnd_DailySurprise::Referensh() {
    const auto& info = Mine().RewardData();
    const auto* row = info ? RechargeCountRewardBaseManager::instance().FindOrLog(info->Id) : nullptr;
    if (!row || info->State.size() <= kBoxes) return;
    ShowBoxes(*info, *row);
    ShowDaily(*info, *row);
    ShowProgress(*info, *row);
}

void WelfareWnd_DailySurprise::ShowBoxes(const Msg::L2C_RechargeCountReward& info,
                                         const ::RechargeCountRewardBase& row) {
    for (int box = 0; box < static_cast<int>(kBoxes); ++box)
        ClaimCell::Show(Find("Day" + std::to_string(box + 1)),
                        {.state = EClaim{info.State[static_cast<size_t>(box)]},
                         .claim = Claim(box, RechargeCountType::CountReward),
                         .items = ListOf(row.item, box)},
                        kChest);
    ClaimCell::Show(Find("SuperRewards"), {.state = EClaim{info.State[kBoxes]},
                                           .claim = Claim(kBoxes, RechargeCountType::CountReward),
                                           .items = ParsePairs(row.reward)});
}

// The reward of the step that the player is at, and the free one.
void WelfareWnd_DailySurprise::ShowDaily(const Msg::L2C_RechargeCountReward& info,
                                         const ::RechargeCountRewardBase& row) {
    const bool isDone = info.StateIdx > static_cast<int>(kBoxes);
    const EClaim paid = isDone ? EClaim::Taken : EClaim{info.PayReward ? info.PayReward->State : 0};
    ClaimCell::Show(Find("DailyItem"), {.state = paid,
                                        .claim = Claim(info.StateIdx, RechargeCountType::PayReward),
                                        .items = ListOf(row.dailyRechargeReward, info.StateIdx - 1)});
    if (!info.FreeReward) return;
    ClaimCell::Show(Find("FreeSurprise"), {.state = EClaim{info.FreeReward->State},
                                           .claim = Claim(info.FreeReward->Idx, RechargeCountType::FreeReward),
                                           .items = ListOf(row.dailyFreeReward, info.FreeReward->Idx)});
}

void WelfareWnd_DailySurprise::ShowProgress(const Msg::L2C_RechargeCountReward& info,
                                            const ::RechargeCountRewardBase& row) {
    constexpr int kPaid = 69, kMissing = 70, kAllDone = 319, kDays = 92, kHours = 31050, kHundredths = 100;
    constexpr int64_t kDay = 86'400;
    const auto targets = ParseNumbers(row.price);
    const size_t step = static_cast<size_t>(std::clamp(info.StateIdx - 1, 0, static_cast<int>(kBoxes) - 1));
    const int64_t missing = step < targets.size() ? targets[step] - info.HadRecharge : 0;
    std::string text = engine::Format(CommonHelper::GetMessyBase(kPaid), info.HadRecharge / kHundredths);
    if (missing > 0) text += engine::Format(CommonHelper::GetMessyBase(kMissing), missing / kHundredths);
    const bool isDone = info.StateIdx > static_cast<int>(kBoxes);
    SetText("Progress", isDone ? CommonHelper::GetTranslate(kAllDone) : text);

    const int64_t end = HeartBeatController::FromUtc(info.EndTime) / 1000;
    SetActive("Time", end > HeartBeatController::Second());
    SetActive("Button_Mid", end > HeartBeatController::Second());
    CountDownTo(Find<engine::Text>("TimeText"), end, [this] { Referensh(); }, [](int64_t left) {
        return left < kDay ? engine::Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60)
                           : CommonHelper::Format(kDays, left / kDay) + CommonHelper::Format(kHours, left % kDay / 3600);
    });
}

}  // namespace VurHotfixRunTime
