#include "features/shops/recharge/RechargeController.h"

#include "battle/settlement/LootGrid.h"
#include "clock/HeartBeatController.h"
#include "engine/Log.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/RemindController.h"
#include "features/shops/coupons/CouponController.h"
#include "features/shops/recharge/MissedOrders.h"
#include "features/shops/recharge/RechargeTipsWnd.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "framework/Records.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/LoginController.h"
#include "login/ReconnectHelper.h"
#include "protocol/Items.h"
#include "protocol/RechargeCommands.h"
#include "rules/ItemPairs.h"
#include "startup/Game.h"
#include "startup/basics/Spans.h"
#include "startup/host/PlatformBase.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Recharge.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using Recharge = RechargeController;
const AtLogin<L2C_RechargeCardInfo, &Recharge::ReqRechargeCardInfo> sCards{27};
const AtLogin<L2C_InvestInfo, &Recharge::C2L_InvestInfo> sPlans{29};
const AtLogin<L2C_RechargeCountReward, &Recharge::C2L_RechargeCountReward> sSurprise{30};
const AtLogin<L2C_RechargeStoreInfo, &Recharge::C2L_RechargeStoreInfo> sPacks{32};
const AtLogin<L2C_RechargeStateUpdate, &Recharge::ReqRechargeState> sState{34};
const AtLogin<L2C_RechargeLimitGiftInfoCmd, &Recharge::C2L_RechargeLimitGiftInfo> sLimitGifts{49};
const AtLogin<L2C_PowerReturnInfo, &Recharge::C2L_PowerReturnInfo> sMeals{50};

// sOffer shows new gifts in the town. sCardActive tells which cards are active, in the order of Features::IsCardActive.
const Greeting sOffer{[] { return Game::Get<RechargeController>().HasPopup(); },
                      [] { return Game::Get<RechargeController>().Popup(); }};
const Provides sCardActive(Features::IsCardActive, [](int card) {
    const auto& cards = Game::Get<RechargeController>();
    const bool isActive[]{cards.MonthlyCardActivate(), cards.WeeklyCardActivate(), cards.MonthlyCardZActivate(),
                          cards.PermanentCardActivate()};
    return isActive[card];
});

PlatformBase& Platform() { return VurBaseFramework::Game::platform(); }

void ShowReceived(const auto& reply) {
    if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
}

// ---- Red dots

void Remind(Build_Child page, bool isOn) { Game::Get<RemindController>().SetSign(isOn, Build_Bubble::Welfare, page); }

bool CanBeTaken(int state) { return EClaim{state} == EClaim::Ready; }
bool IsReady(const std::shared_ptr<Msg::RechargeCountBox>& box) { return box && CanBeTaken(box->State); }

// Returns whether a reward can be taken: never while the page is hidden.
bool HasSurprise(const Msg::L2C_RechargeCountReward& info) {
    return info.IsShow &&
           (std::ranges::any_of(info.State, CanBeTaken) || IsReady(info.FreeReward) || IsReady(info.PayReward));
}

bool HasFreePack(const Msg::L2C_RechargeStoreInfo& info) {
    constexpr int kFree = 1;
    return std::ranges::any_of(info.Grid, [](const auto& pack) {
        const auto* row = RechargeStoreBaseManager::instance().Find(pack->Id);
        return row && row->type == kFree && pack->Count < row->num;
    });
}

// Adds the days that the server leaves out: their rewards are not taken.
void FillDays(Msg::InvestMsg& plan) {
    const auto* row = RechargeInvestBaseManager::instance().Find(plan.Id);
    const size_t days = row ? ParseNumbers(row->time).size() : 0;
    if (plan.State.size() < days) plan.State.resize(days);
}

// Returns the payout time of the first day that is not taken; nullopt if all days are taken.
std::optional<int64_t> NextPayout(const Msg::InvestMsg& plan) {
    const auto next = std::ranges::find(plan.State, static_cast<int>(EClaim::NotYet));
    if (next == plan.State.end()) return std::nullopt;
    return Recharge::PayoutTime(plan, static_cast<size_t>(next - plan.State.begin()));
}

bool HasPayout(const std::shared_ptr<Msg::InvestMsg>& plan) {
    const auto next = NextPayout(*plan);
    return CanBeTaken(plan->DayRewaredState) || (next && *next <= HeartBeatController::MSecond());
}

// Returns when the next meal begins or ends, or the day ends.
int64_t NextMealChange() {
    const int64_t now = HeartBeatController::MSecond(), today = now / kDay * kDay;
    int64_t next = today + kDay;
    for (const auto& meal : PowerReturnBaseManager::instance().Rows())
        for (const int hour : {meal.time.StartTime, meal.time.EndTime})
            if (today + hour * kHour > now) next = std::min(next, today + hour * kHour);
    return next;
}

}  // namespace

struct RechargeController::Replies {
    // Makes the handler for a notice that goods of one type have come: it ends the wait for an offer of this type, and
    // shows the goods.
    template <class Notice, class Row>
    static On<Notice> OnGoods() {
        return {[](RechargeController& me, const typename Notice::Message& notice) {
            const auto& offers = QX_Table::TableManager<Row>::instance().Rows();
            if (!offers.empty()) me.mOrder.OnDelivered(offers.front().rType);
            ShowReceived(notice);
            me.RequestAgain();
        }};
    }

    static inline const Handlers sAll{
        // ---- Orders
        On<L2C_RechargeGet>{
            [](RechargeController& me, const auto& reply) { me.PayOrder(reply.OrderId); },
            [](RechargeController& me, const auto& reply) {
                me.mOrder.Stop();
                engine::RunGuarded("refused order", [&] { Platform().PayError(reply.OrderId); });
            },
        },
        On<L2C_RechargeReward>{[](RechargeController& me, const auto& reply) {
            me.mOrder.OnDelivered();
            Game::WindowsMgr().ShowWindow<RechargeTipsWnd>(reply.Oitem);
            me.RequestAgain();
        }},
        On<L2C_RechargeMissOrderCmd>{
            {.isQuiet = true, .isAll = true},
            [](RechargeController& me, const auto& reply) {
                me.ForgetOrder(reply.OrderData);
                engine::RunGuarded("confirmed order", [&] { Platform().MissOrderComplete(reply.OrderData); });
            },
        },

        // ---- Cards and the first recharge
        OnView<L2C_RechargeCardInfo>{[](RechargeController& me, const auto& reply) {
            me.mWeeklyCardEndTime = reply.WeeklyCardEndTime;
            me.mMonthlyCardEndTime = reply.MonthlyCardEndTime;
            me.mMonthlyCardZEndTime = reply.MonthlyCardZEndTime;
            me.mPermanentCardActivate = reply.PermanentCardOpen;
            for (const int64_t end : {me.mWeeklyCardEndTime, me.mMonthlyCardEndTime, me.mMonthlyCardZEndTime})
                me.RequestAt(end, &RechargeController::ReqRechargeCardInfo);
            Game::EventMgr().Fire(RechargeWndEvent::RechargeInfoEvent{});
        }},
        On<L2C_RechargeCardGet>{[](RechargeController& me, const auto& reply) {
            constexpr int kCard = 1;
            me.mOrder.OnDelivered(kCard);
            Game::WindowsMgr().ShowWindow<RechargeTipsWnd>(reply.Oitem);
            me.RequestAgain();
        }},
        On<L2C_RechargeStateUpdate>{[](RechargeController& me, const auto& reply) {
            me.mRechargeGiftState = reply.RechargeGiftState;
            me.mRechargeGiftId = reply.RechargeGift3Id;
            me.SetRechargeState(reply.RechargeState);
        }},
        On<L2C_RechargeFirstGet>{[](RechargeController& me, const auto& reply) {
            ShowReceived(reply);
            me.SetRechargeState(RewardTaken);
            me.ReqRechargeState();  // asks for the gifts that follow
        }},

        // ---- Packs
        OnView<L2C_RechargeInfo>{[](RechargeController& me, const auto& reply) {
            me.mBoughtPacks = reply.IsFirstTmpId;
            Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeInfoEvent{});
        }},
        On<L2C_RechargeGiftInfo>{[](RechargeController& me, const auto& reply) {
            me.mBoughtGifts = reply.IsFirstTmpId;
            Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeGiftInfoEvent{});
        }},
        OnGoods<L2C_RechargeGiftRewardGet, RechargeGiftBase>(),
        OnGoods<L2C_RechargeSeasonPassRewardGetCmd, RechargeSeasonPass>(),
        On<L2C_RechargeStoreInfo>{[](RechargeController& me, const std::shared_ptr<Msg::L2C_RechargeStoreInfo>& reply) {
            me.mRechargeStoreInfo = reply;
            Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeStoreInfoEvent{reply});
            Remind(Build_Child::Subset_7, HasFreePack(*reply));
        }},
        On<L2C_RechargeStoreGet>{[](RechargeController& me, const auto& reply) {
            const auto* pack = reply.Grid ? RechargeStoreBaseManager::instance().Find(reply.Grid->Id) : nullptr;
            if (pack && pack->ChangeType) me.mOrder.OnDelivered(pack->ChangeType);  // the free pack has no type
            ShowReceived(reply);
            me.RequestAgain();
        }},

        // ---- Rewards for all that was paid
        On<L2C_RechargeCountReward>{
            [](RechargeController& me, const std::shared_ptr<Msg::L2C_RechargeCountReward>& reply) {
                me.mRewardData = reply;
                Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeCountRewardEvent{reply});
                Remind(Build_Child::Subset_5, HasSurprise(*reply));
                me.RequestAt(HeartBeatController::FromUtc(reply->EndTime),
                             &RechargeController::C2L_RechargeCountReward);
            },
        },
        On<L2C_RechargeCountRewardGet>{
            [](RechargeController& me, const std::shared_ptr<Msg::L2C_RechargeCountRewardGet>& reply) {
                Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeCountRewardGetEvent{reply});
                ShowReceived(*reply);
                me.C2L_RechargeCountReward();
                me.C2L_RechargeStoreInfo();
            },
            [](RechargeController&, const std::shared_ptr<Msg::L2C_RechargeCountRewardGet>& reply) {
                Game::EventMgr().FireNow(RechargeWndEvent::L2C_RechargeCountRewardGetEvent{reply});
            },
        },

        // ---- Meals
        On<L2C_PowerReturnInfo>{[](RechargeController& me, const auto& reply) {
            me.mPowerReturnInfo.assign(reply.State.begin(), reply.State.end());
            Game::EventMgr().FireNow(RechargeWndEvent::PowerReturnInfoEvent{});
            me.RemindMeal();
        }},
        On<L2C_PowerReturnGet>{
            [](RechargeController& me, const auto& reply) {
                constexpr int kEaten = 31046;
                const auto& rows = PowerReturnBaseManager::instance().Rows();
                const auto index = static_cast<size_t>(reply.Index);
                if (index < me.mPowerReturnInfo.size() && index < rows.size()) {
                    me.mPowerReturnInfo[index] = static_cast<int>(EClaim::Taken);
                    TipsWnd::ShowText(kEaten, rows[index].power.Num);
                }
                Game::EventMgr().FireNow(RechargeWndEvent::PowerReturnGetEvent{});
                me.RemindMeal();
            },
            [](RechargeController&, const auto&) { Game::EventMgr().FireNow(RechargeWndEvent::PowerReturnGetEvent{}); },
        },

        // ---- Investment plans
        On<L2C_InvestInfo>{[](RechargeController& me, const std::shared_ptr<Msg::L2C_InvestInfo>& reply) {
            for (const auto& plan : reply->Invest) FillDays(*plan);
            me.mInfo = reply;
            Game::EventMgr().FireNow(RechargeWndEvent::L2C_InvestInfoEvent{reply});
            Remind(Build_Child::Subset_6, reply->IsShow && std::ranges::any_of(reply->Invest, HasPayout));
            for (const auto& plan : reply->Invest)
                if (const auto next = NextPayout(*plan)) me.RequestAt(*next, &RechargeController::C2L_InvestInfo);
        }},
        On<L2C_InvestUpdate>{
            [](RechargeController& me, const std::shared_ptr<Msg::L2C_InvestUpdate>& reply) {
                me.C2L_InvestInfo();
                ShowReceived(*reply);
                Game::EventMgr().FireNow(RechargeWndEvent::L2C_InvestUpdateEvent{reply});
            },
            [](RechargeController&, const std::shared_ptr<Msg::L2C_InvestUpdate>& reply) {
                Game::EventMgr().FireNow(RechargeWndEvent::L2C_InvestUpdateEvent{reply});
            },
        },

        // ---- Gifts on offer for a short time
        On<L2C_RechargeLimitGiftInfoCmd>{[](RechargeController& me, const auto& reply) {
            me.SetLimitGifts({reply.Gifts.begin(), reply.Gifts.end()});
        }},
    };
};

void RechargeController::Init() {
    constexpr int kNewDay = 21;  // row of ModuleBase
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kNewDay, [] { Game::Get<RechargeController>().RequestAgain(); });
    // Some levels bring an offer: asks for gifts at each level.
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&RechargeController::C2L_RechargeLimitGiftInfo);
}

// Keeps what was paid through a reconnection, but not after a log-out: another character may buy the same.
void RechargeController::Reset() {
    ControllerBase::Reset();
    mOrder.DropUnanswered();
    mAnswered = mReported.size();  // a new connection answers no earlier report
    if (!ReconnectHelper::IsInGame) {
        mOrder = {};
        m_popupIds.clear();
    }
    mPowerReturnInfo.clear();
    m_limitGifts.clear();
    m_initialize = false;
    mBoughtPacks.reset();
    mBoughtGifts.reset();
    mNextMeal = 0;
    mArmed.clear();
}

// ---- Orders

void RechargeController::C2L_RechargeGet(int cardID, int RechargeType, int Count) {
    constexpr int kTooSoon = 31006;
    const OrderUnderWay::Offer offer{cardID, RechargeType};
    if (Count < 1) return;
    if (mOrder.IsBusy(offer)) return TipsWnd::ShowTips("上一笔订单还在处理，请稍候。");
    if (mOrder.IsAwaited(offer)) return TipsWnd::ShowText(kTooSoon);
    SendMissedOrders();  // lets the server refuse an offer that is already paid
    const bool isSent = SendCommand<struct C2L_RechargeGet>([&](auto& message) {
        message.RechargeId = cardID;
        message.RechargeType = RechargeType;
        message.Count = static_cast<uint32_t>(Count);
        message.Token = Game::Get<LoginController>().Account;
    });
    if (isSent) mOrder.Place(offer);
}

void RechargeController::PayOrder(const std::string& order) {
    if (!mOrder.Begin(order)) return;
    engine::RunGuarded("payment", [&] {
        Platform().Pay(order, [](const std::string& paid) { Game::Get<RechargeController>().mOrder.OnPaid(paid); });
    });
}

void RechargeController::C2L_RechargeMissOrder(const std::string& order) {
    Logger::Log("C2L_RechargeMissOrder");
    if (order.empty()) return;
    MissedOrders::Keep(order);
    Report(order);
}

void RechargeController::Report(const std::string& order) {
    const bool isSent = SendCommand<C2L_RechargeMissOrderCmd>([&](auto& message) { message.OrderData = order; });
    if (isSent) mReported.push_back(order);
}

// Forgets the order that the server has confirmed. Some servers write another text than was sent, or none: their
// answers come in the order of the reports.
void RechargeController::ForgetOrder(const std::string& order) {
    const std::string next = mAnswered < mReported.size() ? mReported[mAnswered++] : order;
    MissedOrders::Forget(std::ranges::count(mReported, order) ? order : next);
}

void RechargeController::SendMissedOrders() {
    for (const std::string& order : MissedOrders::All()) Report(order);
}

// Asks for everything that a purchase or a new day may have changed.
void RechargeController::RequestAgain() {
    ReqRechargeCardInfo();
    ReqRechargeState();
    C2L_RechargeInfo();
    C2L_RechargeGiftInfo();
    C2L_RechargeCountReward();
    C2L_RechargeStoreInfo();
    C2L_InvestInfo();
    C2L_RechargeLimitGiftInfo();
    C2L_PowerReturnInfo();
    Game::Get<CouponController>().RequestAgain();
}

// ---- The state of the offers

bool RechargeController::IsAhead(int64_t serverTime) { return HeartBeatController::MSecond() < serverTime; }

void RechargeController::SetRechargeState(int state) {
    mRechargeState = state;
    Game::Get<RemindController>().SetSign(state == RewardWaits, Build_Bubble::FirstCharge, Build_Child::Subset_0);
    Game::EventMgr().FireNow(RechargeWndEvent::RechargeStateEvent{});
}

bool RechargeController::isRewarShow() const { return mRewardData && mRewardData->IsShow; }
bool RechargeController::isInfoShow() const { return mInfo && mInfo->IsShow; }

int64_t RechargeController::PayoutTime(const Msg::InvestMsg& plan, size_t day) {
    const auto* row = RechargeInvestBaseManager::instance().Find(plan.Id);
    const auto times = row ? ParseNumbers(row->time) : std::vector<int64_t>();
    return day < times.size() ? plan.StartTime + times[day] * kMinute : std::numeric_limits<int64_t>::max() / 2;
}

void RechargeController::RemindMeal() {
    Remind(Build_Child::Subset_3, std::ranges::any_of(mPowerReturnInfo, CanBeTaken));
}

void RechargeController::RequestAt(int64_t serverTime, Request request) {
    if (!IsAhead(serverTime) || std::ranges::count(mArmed, std::pair(serverTime, request))) return;
    mArmed.emplace_back(serverTime, request);
    Game::Get<HeartBeatController>().AddHandle(serverTime, [request] { (Game::Get<RechargeController>().*request)(); });
}

// Keeps the gifts. New ones will pop up, except after the login.
void RechargeController::SetLimitGifts(LimitGiftList gifts) {
    for (const auto& gift : gifts) {
        const bool isNew = m_initialize && !Records::Find(m_limitGifts, &Msg::LimitGift::Id, gift->Id);
        if (isNew && !std::ranges::count(m_popupIds, gift->Id)) m_popupIds.push_back(gift->Id);
        RequestAt(gift->EndTime, &RechargeController::C2L_RechargeLimitGiftInfo);
    }
    m_limitGifts = std::move(gifts);
    m_initialize = true;
    Game::EventMgr().FireNow(RechargeWndEvent::LimitGiftEvent{});
}

RechargeController::LimitGiftList RechargeController::LimitGifts() const {
    LimitGiftList gifts = m_limitGifts;
    std::erase_if(gifts, [](const auto& gift) { return !IsAhead(gift->EndTime); });
    return gifts;
}

int64_t RechargeController::LimitGiftEnd() const {
    int64_t first = 0;
    for (const auto& gift : LimitGifts()) first = first ? std::min(first, gift->EndTime) : gift->EndTime;
    return first;
}

void RechargeController::PopupNext(int gift) {
    OnSeen(gift);
    m_popupIds.push_back(gift);
}

bool RechargeController::Popup() {
    while (!m_popupIds.empty()) {
        const int id = m_popupIds.back();
        m_popupIds.pop_back();
        if (Records::Find(LimitGifts(), &Msg::LimitGift::Id, id)) return OpenWindow("RandomRechargeWnd", id) != nullptr;
    }
    return false;
}

// ---- Requests

void RechargeController::ReqRechargeCardInfo() { SendCommand<struct C2L_RechargeCardInfo>(); }
void RechargeController::ReqRechargeState() { SendCommand<struct C2L_RechargeState>(); }
void RechargeController::ReqRechargeFirstGet() { SendCommand<struct C2L_RechargeFirstGet>(); }
void RechargeController::C2L_RechargeInfo() { SendCommand<struct C2L_RechargeInfoCMD>(); }
void RechargeController::C2L_RechargeGiftInfo() { SendCommand<struct C2L_RechargeGiftInfo>(); }
void RechargeController::C2L_RechargeCountReward() { SendCommand<struct C2L_RechargeCountReward>(); }
void RechargeController::C2L_RechargeStoreInfo() { SendCommand<struct C2L_RechargeStoreInfo>(); }
void RechargeController::C2L_RechargeStoreGetFree() { SendCommand<struct C2L_RechargeStoreGetFree>(); }
void RechargeController::C2L_InvestInfo() { SendCommand<struct C2L_InvestInfo>(); }
void RechargeController::C2L_RechargeLimitGiftInfo() { SendCommand<struct C2L_RechargeLimitGiftInfoCmd>(); }

void RechargeController::C2L_RechargeCountRewardGet(int index, Msg::RechargeCountType type) {
    SendCommand<struct C2L_RechargeCountRewardGet>([&](auto& message) {
        message.Index = index;
        message.Type = type;
    });
}

void RechargeController::C2L_PowerReturnInfo() {
    if (!mPowerReturnInfo.empty() && IsAhead(mNextMeal))
        return Game::EventMgr().FireNow(RechargeWndEvent::PowerReturnInfoEvent{});
    mNextMeal = NextMealChange();
    RequestAt(mNextMeal, &RechargeController::C2L_PowerReturnInfo);
    SendCommand<struct C2L_PowerReturnInfo>();
}

void RechargeController::C2L_PowerReturnGet(int index) {
    SendCommand<struct C2L_PowerReturnGet>([&](auto& message) { message.Index = index; });
}

void RechargeController::C2L_InvestGet(int id, int Index) {
    SendCommand<struct C2L_InvestGet>([&](auto& message) {
        message.Id = id;
        message.StateIdx = Index;
    });
}

void RechargeController::C2L_InvestGetDayReward(int id) {
    SendCommand<struct C2L_InvestGetDayReward>([&](auto& message) { message.Id = id; });
}

}  // namespace VurHotfixRunTime
