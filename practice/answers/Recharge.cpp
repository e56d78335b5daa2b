// Module 33: offers for real money, and the rewards for payments.
#include "tables/catalogue/Recharge.h"
#include "practice/Answer.h"
#include "practice/Claim.h"
#include "practice/Clock.h"
#include "practice/Daily.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Sales.h"
#include "practice/Tasks.h"
#include "practice/run/Run.h"
#include "protocol/AchievementCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/RechargeCommands.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using VurHotfixRunTime::ItemPair;
using VurHotfixRunTime::ParseNumbers;
using VurHotfixRunTime::ParsePairGroups;
using VurHotfixRunTime::ParsePairs;

std::vector<Goods> GoodsOf(const std::vector<ItemPair>& pairs, int64_t times = 1) {
    std::vector<Goods> goods;
    for (const auto& [id, count] : pairs) goods.push_back({id, count * times});
    return goods;
}
Received GivePairs(Player& player, const std::vector<ItemPair>& pairs, int64_t times = 1) {
    return Give(player, GoodsOf(pairs, times));
}

// ---- States that begin anew each day

void BeginDay(Player& player);
void PayCards(Player& player, int days);

// Returns a state, after beginning a new day if one is due.
template <class M>
M& Today(Player& player) {
    int64_t& midnight = player.State<Msg::L2C_RechargeGiftInfo>().DayRefreshTime;
    const int days = DaysOver(midnight);
    if (BeginNextDay(midnight)) {
        PayCards(player, days);
        BeginDay(player);
    }
    return player.State<M>();
}
template <class Request, class Reply>
On<Request> TellsToday() {
    return On<Request>(
        [](Player& player, const auto&) { player.SendMessage<Reply>(Today<typename Reply::Message>(player)); });
}
const auto sTellSurprise = TellsToday<C2L_RechargeCountReward, L2C_RechargeCountReward>();
const auto sTellStore = TellsToday<C2L_RechargeStoreInfo, L2C_RechargeStoreInfo>();
const auto sTellPlans = TellsToday<C2L_InvestInfo, L2C_InvestInfo>();

const Empty<Msg::L2C_RechargeCardInfo, Msg::L2C_RechargeInfo> sNothingPaid;
const InitialState<Msg::L2C_RechargeGiftInfo> sGifts([](Player&, Msg::L2C_RechargeGiftInfo& info) {
    info.DayRefreshTime = NextMidnight();
    info.WeekRefreshTime = NextMidnight() + 6 * kDay;
});

// ---- The first recharge, and the gifts after it

const InitialState<Msg::L2C_RechargeStateUpdate> sState([](Player&, Msg::L2C_RechargeStateUpdate& state) {
    const auto& gifts = RechargeGift3BaseManager::instance().Rows();
    if (!gifts.empty()) state.RechargeGift3Id = gifts.front().ID;
});

const On<C2L_RechargeFirstGet, L2C_RechargeFirstGet> sFirst([](Player& player, const auto&, auto& reply) {
    constexpr int kReward = 53;  // row of MessyBase
    auto& state = player.State<Msg::L2C_RechargeStateUpdate>();
    if (state.RechargeState != Done) Refuse();
    state.RechargeState = Taken;
    state.RechargeGiftState = 1;
    reply.Oitem = GivePairs(player, ParsePairs(Need(MessyBaseManager::instance().Find(kReward)).content));
    player.SendMessage<L2C_RechargeStateUpdate>(state);
});

const Sells sGift3(
    7, PriceIn<RechargeGift3Base>,
    [](Player& player, int gift) {
        const auto& state = player.State<Msg::L2C_RechargeStateUpdate>();
        return state.RechargeGiftState == 1 && state.RechargeGift3Id == gift;
    },
    [](Player& player, int gift, int) {
        auto& state = player.State<Msg::L2C_RechargeStateUpdate>();
        if (state.RechargeGift3Id == gift) {  // offers the next gift; a second payment for the same gift offers none
            const auto* next = RechargeGift3BaseManager::instance().Find(gift + 1);
            next ? state.RechargeGift3Id = next->ID : state.RechargeGiftState = 2;
            player.SendMessage<L2C_RechargeStateUpdate>(state);
        }
        return GiveReward(player, Need(RechargeGift3BaseManager::instance().Find(gift)).reward);
    });

// ---- Money, cards and packs

// Gives the gold of a pack: twice its amount at the first purchase, later with the extra that its label names.
const Sells sMoney(2, PriceIn<RechargeBase>, [](Player& player, int id, int count) {
    const auto& row = Need(RechargeBaseManager::instance().Find(id));
    auto& bought = player.State<Msg::L2C_RechargeInfo>().IsFirstTmpId;
    auto goods = ParsePairs(row.item);
    auto& gold = goods.front().count;
    const auto label = ParseNumbers(row.extra);
    const int64_t first = gold * 2, later = gold + (label.empty() ? 0 : label.front());
    const bool isFirst = !std::ranges::count(bought, id);
    if (isFirst) bought.push_back(id);
    gold = isFirst ? first + later * (count - 1) : later * count;
    return GivePairs(player, goods);
});

const SellsOnce sCards(
    1, PriceIn<RechargeCardBase>,
    [](Player& player, int card) { return card == 3 && player.State<Msg::L2C_RechargeCardInfo>().PermanentCardOpen; },
    [](Player& player, int card, int) {
        auto& cards = Today<Msg::L2C_RechargeCardInfo>(player);
        if (card == 3)
            cards.PermanentCardOpen = true;
        else
            // The card lasts until the end of a day: the days that are left become fewer at midnight.
            cards.MonthlyCardZEndTime = std::max(cards.MonthlyCardZEndTime, NextMidnight() - 1) + 30 * kDay;
        return GiveReward(player, Need(RechargeCardBaseManager::instance().Find(card)).reward);
    });

// Gives a pack's goods, twice at its first purchase. The table names them in a text: "【精铁x50】【铜币x20000】".
const Sells sGiftPacks(3, PriceIn<RechargeGiftBase>, [](Player& player, int id, int count) {
    const auto& row = Need(RechargeGiftBaseManager::instance().Find(id));
    auto& bought = player.State<Msg::L2C_RechargeGiftInfo>().IsFirstTmpId;
    if (!std::ranges::count(bought, id)) {
        bought.push_back(id);
        ++count;
    }
    std::vector<Goods> goods;
    for (const auto& item : ItemBaseManager::instance().Rows()) {
        const std::string name = "【" + item.name + "x";
        const size_t at = row.ItemList.find(name);
        if (at != std::string::npos) goods.push_back({item.itemId, std::atoi(&row.ItemList[at + name.size()]) * count});
    }
    return Give(player, goods);
});

const Sells sDropPacks(5, PriceIn<RechargeDropBase>, [](Player& player, int id, int count) {
    return GivePairs(player, ParsePairs(Need(RechargeDropBaseManager::instance().Find(id)).item), count);
});

// ---- Packs that can be bought a limited number of times a day

const InitialState<Msg::L2C_RechargeStoreInfo> sStore([](Player&, Msg::L2C_RechargeStoreInfo& store) {
    for (const auto& row : RechargeStoreBaseManager::instance().Rows()) Add(store.Grid).Id = row.id;
});

Received GivePack(Player& player, int id) {
    ++Need(Find(player.State<Msg::L2C_RechargeStoreInfo>().Grid, &Msg::RechargeStoreGrid::Id, id)).Count;
    return GivePairs(player, ParsePairs(Need(RechargeStoreBaseManager::instance().Find(id)).Items));
}

bool IsLeft(Player& player, int id) {
    const auto* row = RechargeStoreBaseManager::instance().Find(id);
    const auto pack = Find(Today<Msg::L2C_RechargeStoreInfo>(player).Grid, &Msg::RechargeStoreGrid::Id, id);
    return row && pack && pack->Count < row->num;
}

const Sells sPacks(9, PriceIn<RechargeStoreBase>, IsLeft,
                   [](Player& player, int id, int) { return GivePack(player, id); });

const On<C2L_RechargeStoreGetFree, L2C_RechargeStoreGet> sFreePack([](Player& player, const auto&, auto& reply) {
    constexpr int kFree = 1;
    for (const auto& row : RechargeStoreBaseManager::instance().Rows()) {
        if (row.type != kFree || !IsLeft(player, row.id)) continue;
        reply.Oitem = GivePack(player, row.id);
        reply.Grid = Find(player.State<Msg::L2C_RechargeStoreInfo>().Grid, &Msg::RechargeStoreGrid::Id, row.id);
        return;
    }
    Refuse();
});

// ---- Rewards for all that was paid in a week

const RechargeCountRewardBase& Week(const Msg::L2C_RechargeCountReward& info) {
    return Need(RechargeCountRewardBaseManager::instance().Find(info.Id));
}

// Marks the rewards for which the player has paid enough: the boxes, the final reward, and that of the present step.
void MarkReached(Msg::L2C_RechargeCountReward& info) {
    const auto targets = ParseNumbers(Week(info).price);
    const auto reached = [&](size_t target) { return target < targets.size() && info.HadRecharge >= targets[target]; };
    for (size_t box = 0; box < targets.size(); ++box)
        if (reached(box)) info.State[box] = std::max<int>(info.State[box], Done);
    if (reached(targets.size() - 1)) info.State.back() = std::max<int>(info.State.back(), Done);
    info.PayReward->State = reached(static_cast<size_t>(info.StateIdx - 1)) ? Done : Open;
}

const InitialState<Msg::L2C_RechargeCountReward> sSurprise([](Player&, Msg::L2C_RechargeCountReward& info) {
    constexpr int kBoxes = 5;
    info.IsShow = true;
    info.Id = 1;
    info.State.assign(kBoxes + 1, Open);
    info.StateIdx = 1;
    info.EndTime = Utc(NextMidnight() + 6 * kDay);
    info.FreeReward = std::make_shared<Msg::RechargeCountBox>();
    info.FreeReward->State = Done;
    info.PayReward = std::make_shared<Msg::RechargeCountBox>();
});

// Takes a reward that was reached, and returns its goods; returns none if it was not reached or already taken.
std::vector<Goods> Take(Msg::L2C_RechargeCountReward& info, Msg::RechargeCountType type, size_t box = 0) {
    using enum Msg::RechargeCountType;
    const auto& row = Week(info);
    int32_t& state = type == FreeReward  ? info.FreeReward->State
                     : type == PayReward ? info.PayReward->State
                                         : info.State.at(box);
    if (state != Done) return {};
    state = Taken;
    if (type == FreeReward)
        return GoodsOf(ParsePairGroups(row.dailyFreeReward).at(static_cast<size_t>(info.FreeReward->Idx)));
    if (type == PayReward) {
        const auto target = static_cast<size_t>(info.StateIdx++ - 1);
        MarkReached(info);
        return GoodsOf(ParsePairGroups(row.dailyRechargeReward).at(target));
    }
    return GoodsOf(box + 1 < info.State.size() ? ParsePairGroups(row.item).at(box) : ParsePairs(row.reward));
}

void SendLeftovers(Player& player, Msg::L2C_RechargeCountReward& info) {
    using enum Msg::RechargeCountType;
    Leftovers left(player);
    left.Add(Take(info, FreeReward));
    while (info.PayReward->State == Done) left.Add(Take(info, PayReward));
    for (size_t box = 0; box < info.State.size(); ++box) left.Add(Take(info, CountReward, box));
    left.Send("充值惊喜");
}

const On<C2L_RechargeCountRewardGet, L2C_RechargeCountRewardGet> sSurpriseGet(
    [](Player& player, const Msg::C2L_RechargeCountRewardGet& request, auto& reply) {
        auto& info = Today<Msg::L2C_RechargeCountReward>(player);
        if (!info.IsShow) Refuse();
        const auto goods = Take(info, request.Type, static_cast<size_t>(request.Index));
        if (goods.empty()) Refuse();
        reply.Type = request.Type;
        reply.Index = request.Index;
        reply.Oitem = Give(player, goods);
        reply.FreeReward = info.FreeReward;
        reply.PayReward = info.PayReward;
    });

// ---- Plans that pay back day by day

const InitialState<Msg::L2C_InvestInfo> sPlans([](Player&, Msg::L2C_InvestInfo& info) { info.IsShow = true; });

Msg::InvestMsg& Plan(Player& player, int id) {
    return Need(Find(Today<Msg::L2C_InvestInfo>(player).Invest, &Msg::InvestMsg::Id, id));
}

const SellsOnce sPlan(
    4, [](int id) { return Need(RechargeInvestBaseManager::instance().Find(id)).sdk1_money; },
    [](Player& player, int id) {
        return Find(player.State<Msg::L2C_InvestInfo>().Invest, &Msg::InvestMsg::Id, id) != nullptr;
    },
    [](Player& player, int id, int) {
        auto& plan = Add(player.State<Msg::L2C_InvestInfo>().Invest);
        plan.Id = id;
        plan.StartTime = Now();
        plan.State.assign(ParseNumbers(Need(RechargeInvestBaseManager::instance().Find(id)).reward).size(), Open);
        return Received{};
    });

const On<C2L_InvestGet, L2C_InvestUpdate> sPayout([](Player& player, const Msg::C2L_InvestGet& request, auto& reply) {
    auto& plan = Plan(player, request.Id);
    const auto& row = Need(RechargeInvestBaseManager::instance().Find(request.Id));
    const auto day = static_cast<size_t>(request.StateIdx);
    if (plan.State.at(day) != Open || Now() < plan.StartTime + ParseNumbers(row.time).at(day) * kMinute) Refuse();
    plan.State[day] = Done;
    // Once the player has taken the rewards of all days, the plan gives him another one every day.
    if (!std::ranges::count(plan.State, Open)) plan.DayRewaredState = Done;
    reply.Invest = std::make_shared<Msg::InvestMsg>(plan);
    reply.Oitem = Give(player, {{KnownItem::Gold, ParseNumbers(row.reward).at(day)}});
});

const On<C2L_InvestGetDayReward, L2C_InvestUpdate> sDaily([](Player& player, const Msg::C2L_InvestGetDayReward& request,
                                                             auto& reply) {
    auto& plan = Plan(player, request.Id);
    if (plan.DayRewaredState != Done) Refuse();
    plan.DayRewaredState = Taken;
    reply.Invest = std::make_shared<Msg::InvestMsg>(plan);
    reply.Oitem = GivePairs(player, ParsePairs(Need(RechargeInvestBaseManager::instance().Find(request.Id)).exreward));
});

// ---- Gifts for a short time: "server gift:2-30" offers gift 2 for thirty seconds

auto& LimitGifts(Player& player) {
    auto& gifts = player.State<Msg::L2C_RechargeLimitGiftInfo>();
    std::erase_if(gifts.Gifts, [](const auto& gift) { return gift->EndTime <= Now(); });
    return gifts;
}

const On<C2L_RechargeLimitGiftInfoCmd> sLimitGifts([](Player& player, const auto&) {
    player.SendMessage<L2C_RechargeLimitGiftInfoCmd>(LimitGifts(player));
});

void OfferGift(Player& player, int id, int64_t time) {
    auto& gifts = LimitGifts(player);
    auto& gift = Add(gifts.Gifts);
    gift.Id = id;
    gift.EndTime = Now() + time;
    player.SendMessage<L2C_RechargeLimitGiftInfoCmd>(gifts);
}
const Order sOffer("gift", [](Player& player, const std::string& what) {
    int id = 0, seconds = 60;
    std::sscanf(what.c_str(), "%d-%d", &id, &seconds);
    OfferGift(player, id, seconds * 1000);
});

// Offers a gift pack for sale when a player reaches one of these levels in a dungeon.
const When sRises(Moment::Rises, [](Player& player) {
    const std::map<uint32_t, int> kGifts{{10, 1}, {15, 2}, {20, 3}, {30, 4}};
    constexpr int64_t kAll = -1;  // GuideFlag after "server guided", which ends all gifts
    const auto gift = kGifts.find(player.Character().Level);
    if (gift == kGifts.end() || !RunOf(player) || player.Character().GuideFlag == kAll) return;
    OfferGift(player, gift->second, 2 * kHour);
});

const Sells sLimitGift(
    6, PriceIn<RechargeGift2Base>,
    [](Player& player, int id) { return Find(LimitGifts(player).Gifts, &Msg::LimitGift::Id, id) != nullptr; },
    [](Player& player, int id, int) {
        Remove(LimitGifts(player).Gifts, &Msg::LimitGift::Id, id);
        return GiveReward(player, Need(RechargeGift2BaseManager::instance().Find(id)).reward);
    });

// ---- Free meals at fixed hours

Msg::L2C_PowerReturnInfo& Meals(Player& player) {
    auto& meals = Today<Msg::L2C_PowerReturnInfo>(player);
    const int64_t hour = Now() / kHour % 24;
    const auto& rows = PowerReturnBaseManager::instance().Rows();
    meals.State.resize(rows.size());
    for (size_t index = 0; index < rows.size(); ++index) {
        const bool isNow = rows[index].time.StartTime <= hour && hour < rows[index].time.EndTime;
        if (!isNow || meals.State[index] != Taken) meals.State[index] = isNow ? Done : Open;
    }
    return meals;
}
const On<C2L_PowerReturnInfo> sMeals([](Player& player, const auto&) {
    player.SendMessage<L2C_PowerReturnInfo>(Meals(player));
});
const On<C2L_PowerReturnGet, L2C_PowerReturnGet> sMeal([](Player& player, const Msg::C2L_PowerReturnGet& request,
                                                          auto& reply) {
    auto& meals = Meals(player);
    const auto index = static_cast<size_t>(request.Index);
    reply.Index = request.Index;
    if (index >= meals.State.size() || meals.State[index] != Done) Refuse();
    meals.State[index] = Taken;
    const auto& power = PowerReturnBaseManager::instance().Rows()[index].power;
    Give(player, {{power.ID, power.Num}});
});

// ---- What a new day brings

// Sends the cards' daily rewards for the last days. On the day of the purchase a card brings its reward at once.
void PayCards(Player& player, int days) {
    constexpr int kForever = 3, kMonth = 4, kForeverMail = 23, kMonthMail = 16;
    const auto& cards = player.State<Msg::L2C_RechargeCardInfo>();
    const auto pay = [&](int card, int mail, const std::vector<std::string>& words) {
        SendMail(player, mail, words, RewardOf(player, Need(RechargeCardBaseManager::instance().Find(card)).reward));
    };
    for (int64_t day = Now() / kDay - days + 1; day <= Now() / kDay; ++day) {
        if (cards.PermanentCardOpen) pay(kForever, kForeverMail, {});
        const int64_t left = cards.MonthlyCardZEndTime / kDay - day;  // days left: a card brings thirty rewards in all
        if (left > 0) pay(kMonth, kMonthMail, {std::to_string(left)});
    }
}

void BeginDay(Player& player) {
    constexpr int kLastFree = 6;
    auto& surprise = player.State<Msg::L2C_RechargeCountReward>();
    surprise.IsShow = Utc(Now()) < surprise.EndTime;
    if (surprise.IsShow) {
        surprise.FreeReward->State = Done;
        surprise.FreeReward->Idx = std::min(surprise.FreeReward->Idx + 1, kLastFree);
    } else {
        SendLeftovers(player, surprise);
    }
    if (Utc(Now()) >= surprise.EndTime + kDay) {  // the event begins anew a day after its end
        surprise = {};
        Beginning::All().at(Msg::L2C_RechargeCountReward::kType.name)(player, surprise, 0);
    }
    for (const auto& pack : player.State<Msg::L2C_RechargeStoreInfo>().Grid) pack->Count = 0;
    player.State<Msg::L2C_PowerReturnInfo>().State.clear();  // forgets yesterday's meals
    for (const auto& plan : player.State<Msg::L2C_InvestInfo>().Invest)
        if (plan->DayRewaredState == Taken) plan->DayRewaredState = Done;
}

}  // namespace

std::array<bool, 4> ActiveCards(Player& player) {
    const auto& cards = player.State<Msg::L2C_RechargeCardInfo>();
    return {cards.MonthlyCardEndTime > Now(), cards.WeeklyCardEndTime > Now(), cards.MonthlyCardZEndTime > Now(),
            cards.PermanentCardOpen};
}

void CountPayment(Player& player, const Msg::C2L_RechargeGet& order) {
    auto& surprise = Today<Msg::L2C_RechargeCountReward>(player);
    const int yuan = Sells::All().at(order.RechargeType).price(order.RechargeId) * static_cast<int>(order.Count);
    Progress(player, Deed::Recharge, yuan);
    if (surprise.IsShow) {
        surprise.HadRecharge += yuan * 100;
        MarkReached(surprise);
    }
    auto& coupons = player.State<Msg::L2C_CouponInfo>();
    coupons.Money += yuan;
    player.SendMessage<L2C_RspCouponInfoCommand>(coupons);
    auto& state = player.State<Msg::L2C_RechargeStateUpdate>();
    if (state.RechargeState != Open) return;
    state.RechargeState = Done;
    player.SendMessage<L2C_RechargeStateUpdate>(state);
}

}  // namespace practice
