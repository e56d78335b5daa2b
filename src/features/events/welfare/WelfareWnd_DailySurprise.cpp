/*
 * Shows the recharge rewards held by RechargeController: five boxes, the great prize, the daily
 * paid and free rewards, and the progress to the next target. AfterShow() asks for fresh data, and
 * the event that follows draws the page again through Referensh(). ShowBoxes() and ShowDaily()
 * describe their rewards as Box values, which ShowBox() turns into cells that can be claimed or
 * can open ShowDetails(). Sums stay in hundredths until they are written as text.
 */
#include "features/events/welfare/WelfareWnd_DailySurprise.h"

#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "protocol/Recharge.h"
#include "startup/basics/Spans.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Recharge.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_DailySurprise, WindowBase>();
static const TabPage sPage{"WelfareWnd_DailySurprise",
                           "WelfareWnd",
                           5,
                           {.isShown = [] { return Game::Get<RechargeController>().isRewarShow(); },
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_5>}};

namespace {

using Msg::RechargeCountType;

// The order of the names is the order of the states and targets. Their number gives kBoxes, which
// also serves as the index of the great prize.
constexpr std::array kDays{"Day1", "Day2", "Day3", "Day4", "Day5"};
constexpr int kBoxes = std::size(kDays), kHundredths = 100;
constexpr ClaimCell::Marks kChest{.ready = "Message", .taken = "Open", .closed = "Close"};

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

// Returns the sum that all payments have to reach for a box, in hundredths of the currency.
int64_t TargetOf(const ::RechargeCountRewardBase& row, int box) {
    const auto targets = ParseNumbers(row.price);
    // Below zero the first target is used, while an index past the end gives 0, which means no
    // target. With five targets, -1 gets the first and 5 gets 0.
    return box < std::ssize(targets) ? targets[static_cast<size_t>(std::max(box, 0))] : 0;
}

// Returns one of the item lists that a table's text holds; an index beyond them gets the last list.
std::vector<ItemPair> ListOf(const std::string& text, int index) {
    const auto lists = ParsePairGroups(text);
    // Without this return, size() - 1 below would wrap around to a huge index.
    if (lists.empty()) return {};
    // With five lists, -1 gets the first and 7 gets the last.
    return lists[std::min(static_cast<size_t>(std::max(index, 0)), lists.size() - 1)];
}

}  // namespace

void WelfareWnd_DailySurprise::AfterInit() {
    mDetails = ItemBoxes(Find("ItemView"));
    // A press on the details panel itself hides it too; Button_Close closes only the details here,
    // not the window.
    for (const char* way : {"ItemDetails", "Button_Close"})
        RegisterEventClick(way, [this] { SetActive("ItemDetails", false); });
    RegisterEventClick("Button_Mid", [this] {
        OpenWindow("RechargeWnd");
        // The page is a tab, so the window around it has to close as well.
        ParentWindow()->Close();
    });
}

void WelfareWnd_DailySurprise::AfterShow() {
    Listen<RechargeWndEvent::L2C_RechargeCountRewardEvent>(&WelfareWnd_DailySurprise::Referensh);
    SetActive("ItemDetails", false);
    Recharge().C2L_RechargeCountReward();
    // Draws what is already known, so that the page need not wait for the reply.
    Referensh();
}

void WelfareWnd_DailySurprise::Referensh() {
    const auto& info = Recharge().RewardData();
    const auto* row = info ? RechargeCountRewardBaseManager::instance().FindOrLog(info->Id) : nullptr;
    // ShowBoxes() reads states 0 to 4 for the boxes and 5 for the great prize without further
    // checks, so at least six are needed. Otherwise the page stays as it is.
    if (!row || std::ssize(info->State) <= kBoxes) return;
    ShowBoxes(*info, *row);
    ShowDaily(*info, *row);
    ShowProgress(*info, *row);
}

void WelfareWnd_DailySurprise::ShowBox(const char* place, const Box& box, const ClaimCell::Marks& marks) {
    ClaimCell::Show(Find(place),
                    {.state = box.state,
                     .claim = [box] { Recharge().C2L_RechargeCountRewardGet(box.index, box.type); },
                     .items = box.items,
                     .tell = [this, box] { ShowDetails(box); }},
                    marks);
}

void WelfareWnd_DailySurprise::ShowDetails(const Box& box) {
    SetActive("ItemDetails", true);
    SetText("TitleText", box.title);
    SetText("Text", engine::Format("累计充值{0}元后可领取", box.target / kHundredths), Find("ItemDetails"));
    // The sum to pay is told only for a box that is still locked and has a target; the free reward
    // has a target of 0 and shows no such line.
    SetActive("Text", box.state == EClaim::NotYet && box.target > 0, Find("ItemDetails"));
    SetActive("Get", box.state == EClaim::Taken);
    mDetails.Show(box.items);
}

void WelfareWnd_DailySurprise::ShowBoxes(const Msg::L2C_RechargeCountReward& info,
                                         const ::RechargeCountRewardBase& row) {
    constexpr int kNthDay = 31087;
    for (int day = 0; day < kBoxes; ++day) {
        const char* place = kDays[static_cast<size_t>(day)];
        const int64_t target = TargetOf(row, day);
        // The title counts days from 1, while the state, the item list and the claim request use
        // the zero-based index.
        ShowBox(place,
                {CommonHelper::Format(kNthDay, day + 1), day, RechargeCountType::CountReward,
                 EClaim{info.State[static_cast<size_t>(day)]}, ListOf(row.item, day), target},
                kChest);
        SetText("Caption", engine::Format("{0}元", target / kHundredths), Find(place));
    }
    // The great prize has no target of its own: it shares that of the last box, and its state
    // follows those of the boxes.
    ShowBox("SuperRewards", {"终极奖励", kBoxes, RechargeCountType::CountReward, EClaim{info.State[kBoxes]},
                             ParsePairs(row.reward), TargetOf(row, kBoxes - 1)});
}

// Shows the day's reward for the payment target that the player has to reach now, and the free reward.
void WelfareWnd_DailySurprise::ShowDaily(const Msg::L2C_RechargeCountReward& info,
                                         const ::RechargeCountRewardBase& row) {
    // StateIdx counts targets from 1, so 1 to 5 is the target being worked on and anything higher
    // means that all are reached.
    const bool isDone = info.StateIdx > kBoxes;
    const EClaim paid = isDone ? EClaim::Taken : EClaim{info.PayReward ? info.PayReward->State : 0};
    // The claim sends StateIdx as it is, but the tables are read one lower: a StateIdx of 3 uses
    // the third list and the third target. A StateIdx of 0 falls back to the first ones.
    ShowBox("DailyItem", {"充值奖励", info.StateIdx, RechargeCountType::PayReward, paid,
                          ListOf(row.dailyRechargeReward, info.StateIdx - 1), TargetOf(row, info.StateIdx - 1)});
    if (const auto& free = info.FreeReward)
        ShowBox("FreeSurprise", {"免费奖励", free->Idx, RechargeCountType::FreeReward, EClaim{free->State},
                                 ListOf(row.dailyFreeReward, free->Idx), 0});
}

void WelfareWnd_DailySurprise::ShowProgress(const Msg::L2C_RechargeCountReward& info,
                                            const ::RechargeCountRewardBase& row) {
    constexpr int kPaid = 69, kMissing = 70, kAllDone = 319, kDays = 92, kHours = 31050;
    // With a StateIdx of 3, a third target of 5000 and 3600 paid, 1400 is missing, shown as 14.
    // The limit keeps the last target in use once all are reached.
    const int64_t missing = TargetOf(row, std::min(info.StateIdx, kBoxes) - 1) - info.HadRecharge;
    std::string text = engine::Format(CommonHelper::GetMessyBase(kPaid), info.HadRecharge / kHundredths);
    if (missing > 0) text += engine::Format(CommonHelper::GetMessyBase(kMissing), missing / kHundredths);
    const bool isDone = info.StateIdx > kBoxes;
    SetText("Progress", isDone ? CommonHelper::GetTranslate(kAllDone) : text);

    const int64_t end = HeartBeatController::FromUtc(info.EndTime);
    const bool isOn = end > HeartBeatController::MSecond();
    SetActive("Time", isOn);
    SetActive("Button_Mid", isOn);
    if (!isOn) return;  // a countdown to the past would end and refresh forever
    CountDownTo(
        Find<engine::Text>("TimeText"), end, [this] { Referensh(); },
        [](int64_t left) {
            // The time left comes in seconds and is scaled to the unit of kDay. For 360,000
            // seconds this gives 4 days, and the next line adds the remaining 4 hours.
            const int64_t days = left * kSecond / kDay;
            return days ? CommonHelper::Format(kDays, days) + CommonHelper::Format(kHours, left / 3600 % 24)
                        : Utility::TimeStrBySecond(left);
        });
}

}  // namespace VurHotfixRunTime
