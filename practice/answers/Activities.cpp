// Modules 49, 52, 59, 61 and 63 to 65: events that run for a week, pause for a day and begin anew.
#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Claim.h"
#include "practice/Clock.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Tasks.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/WishingWellCommands.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"

namespace practice {

namespace {

template <class Info>
void OpenForAWeek(Info& info) {
    info.IsOpen = true;
    info.Start = NextMidnight() - kDay;
    info.End = NextMidnight() + 6 * kDay;
}

template <class Info>
Info& Current(Player& player) {
    auto& info = player.State<Info>();
    if (Now() >= info.End + kDay) {
        info = {};
        Beginning::All().at(Info::kType.name)(player, info, 0);
    }
    info.IsOpen = Now() < info.End;
    return info;
}
template <class Info>
Info& WhileOpen(Player& player) {
    auto& info = Current<Info>(player);
    if (!info.IsOpen) Refuse(ErrorCode::SystemIsClose);
    return info;
}

// ---- The wishing well

std::shared_ptr<Msg::WishCost> WishPrice(size_t wishes) {
    auto price = std::make_shared<Msg::WishCost>();
    price->ItemId = KnownItem::Gold;
    price->Cost = 20 + 10 * static_cast<int>(wishes);
    return price;
}
const InitialState<Msg::L2C_ActWishInfo> sWell([](Player&, Msg::L2C_ActWishInfo& well) {
    OpenForAWeek(well);
    well.Cost = WishPrice(0);
});
const On<C2L_ActWishInfo> sWellInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActWishInfo>(Current<Msg::L2C_ActWishInfo>(player));
});
const On<C2L_ActWishOpt, L2C_ActWishOpt> sWish([](Player& player, const auto&, auto& reply) {
    auto& well = WhileOpen<Msg::L2C_ActWishInfo>(player);
    std::vector<const ActivityWishBase*> left;
    for (const auto& row : ActivityWishBaseManager::instance().Rows())
        if (!std::ranges::count(well.WishId, row.id)) left.push_back(&row);
    if (left.empty()) Refuse();
    Pay(player, {{well.Cost->ItemId, well.Cost->Cost}});
    const ActivityWishBase& wish = *left[static_cast<size_t>(Random(0, static_cast<int>(left.size()) - 1))];
    well.WishId.push_back(wish.id);
    reply.WishId = wish.id;
    reply.Cost = well.Cost = WishPrice(well.WishId.size());
    reply.Oitem = Give(player, {{wish.items.ItemID, wish.items.Num}});
});

// ---- The money tree: each of its steps pays out once, when the player has recharged enough for it

const InitialState<Msg::L2C_ActTreeInfo> sTree([](Player&, Msg::L2C_ActTreeInfo& tree) {
    OpenForAWeek(tree);
    for (int step = 0; step < 5; ++step) {
        Add(tree.Info).RmbVal = step * 30;
        tree.Info.back()->GoldNeed = 100 * (step + 1);
    }
    tree.Level = 1;
});
Msg::L2C_ActTreeInfo& Tree(Player& player) {
    auto& tree = Current<Msg::L2C_ActTreeInfo>(player);
    const auto next = Find(tree.Info, &Msg::GoldInfo::State, static_cast<int>(Open));
    const bool isReached = next && tree.RmbCount >= next->RmbVal;
    tree.InfoIdx = isReached ? static_cast<int>(std::ranges::find(tree.Info, next) - tree.Info.begin()) : -1;
    return tree;
}
const On<C2L_ActTreeInfo> sTreeInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActTreeInfo>(Tree(player));
    player.SendMessage<L2C_ActTreeRecord>(player.State<Msg::L2C_ActTreeRecord>());
});
const On<C2L_ActTreePay, L2C_ActTreePay> sTreePay([](Player& player, const Msg::C2L_ActTreePay& request, auto& reply) {
    constexpr int kCards = 5;
    auto& tree = Tree(player);
    if (!tree.IsOpen) Refuse(ErrorCode::SystemIsClose);
    if (tree.InfoIdx < 0 || request.GoldIndex < 0 || request.GoldIndex >= kCards) Refuse();
    auto& step = *tree.Info[static_cast<size_t>(tree.InfoIdx)];
    Pay(player, {{KnownItem::Gold, step.GoldNeed}});
    for (int card = 0; card < kCards; ++card) reply.Rate.push_back(static_cast<float>(Random(11, 30)) / 10);
    const float rate = reply.Rate[static_cast<size_t>(request.GoldIndex)];
    const int won = static_cast<int>(std::lround(static_cast<float>(step.GoldNeed) * rate));
    step.State = Done;
    reply.GoldIndex = request.GoldIndex;
    reply.InfoIdx = Tree(player).InfoIdx;
    reply.Oitem = Give(player, {{KnownItem::Gold, won}});
    auto& payouts = player.State<Msg::L2C_ActTreeRecord>();
    Msg::ActTreeRecord& record = Add(payouts.Record);
    record.Name = player.Character().Name;
    record.Goldnum = step.GoldNeed;
    record.Rate = rate;
    record.GoldAdd = won;
    player.SendMessage<L2C_ActTreeRecord>(payouts);
    player.Send<L2C_ActTreeRefreshNotify>([](auto&) {});
});

// ---- The flash sale

const InitialState<Msg::L2C_ActStoreInfo> sSale([](Player&, Msg::L2C_ActStoreInfo& sale) {
    OpenForAWeek(sale);
    for (const auto& row : RechargeStore2BaseManager::instance().Rows()) {
        Add(sale.Good).Id = row.id;
        sale.Good.back()->Count = row.num;
    }
});
// Returns the flash sale; each day refills its free goods.
Msg::L2C_ActStoreInfo& Sale(Player& player) {
    constexpr int kModule = L2C_ActStoreInfo::kFirst, kFree = 1;
    auto& sale = Current<Msg::L2C_ActStoreInfo>(player);
    if (!BeginNextDay(player, kModule)) return sale;
    for (const auto& goods : sale.Good)
        if (const auto* row = RechargeStore2BaseManager::instance().Find(goods->Id); row && row->group == kFree)
            goods->Count = row->num;
    return sale;
}
const On<C2L_ActStoreInfo> sSaleInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActStoreInfo>(Sale(player));
});
const On<C2L_ActStoreBuy, L2C_ActStoreBuy> sSaleBuy([](Player& player, const Msg::C2L_ActStoreBuy& request,
                                                       auto& reply) {
    const auto& row = Need(RechargeStore2BaseManager::instance().Find(request.Id));
    const auto& sale = Sale(player);
    const auto goods = Find(sale.Good, &Msg::ActStoreItem::Id, request.Id);
    if (!sale.IsOpen) Refuse(ErrorCode::SystemIsClose);
    if (Need(goods).Count < 1) Refuse();
    if (row.price.id) Pay(player, {{row.price.id, row.price.num}});
    --goods->Count;
    reply.Good = goods;
    reply.Oitem = GiveReward(player, row.Reward);
});

// ---- Rewards for the number of days on which the player logged in

const InitialState<Msg::L2C_ActLoginInfo> sLogins([](Player& player, Msg::L2C_ActLoginInfo& info) {
    OpenForAWeek(info);
    for (const auto& row : LoginActivityBaseManager::instance().Rows()) Add(info.State).Id = row.day;
    player.State<Msg::ActLoginState>() = {};
});
void SendLeftovers(Player& player, const Msg::L2C_ActLoginInfo& info) {
    Leftovers left(player);
    for (const auto& row : LoginActivityBaseManager::instance().Rows()) {
        const auto day = Find(info.State, &Msg::ActLoginState::Id, row.day);
        if (!day || day->Flag != Done) continue;
        day->Flag = Taken;
        left.Add(row.rewardbaseID);
    }
    left.Send("登录有礼");
}
Msg::L2C_ActLoginInfo& Logins(Player& player) {
    if (const auto& last = player.State<Msg::L2C_ActLoginInfo>(); Now() >= last.End) SendLeftovers(player, last);
    auto& info = Current<Msg::L2C_ActLoginInfo>(player);
    auto& diary = player.State<Msg::ActLoginState>();  // Id: the last login day counted; Flag: how many were counted
    const int today = static_cast<int>(Now() / kDay);
    if (info.IsOpen && std::exchange(diary.Id, today) != today) ++diary.Flag;
    for (const auto& day : info.State)
        if (day->Flag == Open && day->Id <= diary.Flag) day->Flag = Done;
    return info;
}
const On<C2L_ActLoginInfoCommand> sLoginsInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActLoginInfoCommand>(Logins(player));
});
const On<C2L_ActLoginGetCommand, L2C_ActLoginGetCommand> sLoginsGet([](Player& player,
                                                                       const Msg::C2L_ActLoginGet& request,
                                                                       auto& reply) {
    const auto& row = Need(LoginActivityBaseManager::instance().Find(request.Id));
    auto& info = Logins(player);
    const auto day = Find(info.State, &Msg::ActLoginState::Id, request.Id);
    if (!info.IsOpen) Refuse(ErrorCode::SystemIsClose);
    if (Need(day).Flag != Done) Refuse();
    day->Flag = Taken;
    reply.State = day;
    reply.Oitem = GiveReward(player, row.rewardbaseID);
});

// ---- Points: their goals begin anew every day, while the points are kept and unlock chests

const std::map<int, Deed> kDeeds{{2, Deed::Explore}, {3, Deed::Strengthen},   {4, Deed::Duel},   {5, Deed::Challenge},
                                 {6, Deed::Hire},    {7, Deed::SpendStamina}, {8, Deed::Donate}, {9, Deed::FeedPet},
                                 {10, Deed::Train},  {11, Deed::Recharge}};
constexpr int kToCome = 1, kToRecharge = 11;  // types of ActIntegralEventBase

void RenewGoals(Msg::L2C_ActIntergralInfo& info) {
    enum { Recharging = 1, Common };
    info.Event.clear();
    for (const auto& row : ActIntegralEventBaseManager::instance().Rows()) {
        auto& goal = Add(info.Event);
        goal.EventId = row.id;
        goal.EventType = row.type == kToRecharge ? Recharging : Common;
        if (row.type != kToCome) continue;
        goal.Count = row.count;
        goal.State = Done;
    }
    info.NextUpdateTime = NextMidnight();
}

const InitialState<Msg::L2C_ActIntergralInfo> sPoints([](Player&, Msg::L2C_ActIntergralInfo& info) {
    constexpr int kRenewed = 2;
    info.ActEvent = std::make_shared<Msg::ActEvent>();
    info.ActEvent->ActEventType = kRenewed;
    info.ActEvent->StartTime = NextMidnight() - kDay;
    info.ActEvent->EndTime = NextMidnight() + 6 * kDay;
    for (const auto& [score, wood] : {std::pair{20, 0}, {60, 0}, {120, 1}, {200, 1}, {300, 2}}) {
        auto& chest = Add(info.ActEvent->Reward);
        chest.RewardId = KnownItem::WoodenChest + wood;
        chest.RewardScore = score;
        chest.RewardType = wood;
    }
    RenewGoals(info);
});

void Take(Msg::L2C_ActIntergralInfo& info, Msg::ActIntergralEvent& goal, const ActIntegralEventBase& row) {
    goal.State = Taken;
    info.Score += row.score;
    for (const auto& chest : info.ActEvent->Reward)
        if (chest->RewardState == Open && info.Score >= chest->RewardScore) chest->RewardState = Done;
}

// Sends rewards that were reached but not taken: those of all chests, and of the goals of the event's last day.
void SendLeftovers(Player& player, Msg::L2C_ActIntergralInfo& info) {
    Leftovers left(player);
    for (const auto& row : ActIntegralEventBaseManager::instance().Rows()) {
        const auto goal = Find(info.Event, &Msg::ActIntergralEvent::EventId, row.id);
        if (!goal || goal->State != Done || info.NextUpdateTime < info.ActEvent->EndTime) continue;
        Take(info, *goal, row);
        left.Add(row.reward);
    }
    for (const auto& chest : info.ActEvent->Reward) {
        if (chest->RewardState != Done) continue;
        chest->RewardState = Taken;
        left.Add(chest->RewardId);
    }
    left.Send("积分活动");
}

Msg::L2C_ActIntergralInfo& Points(Player& player) {
    auto& info = player.State<Msg::L2C_ActIntergralInfo>();
    if (Now() >= info.ActEvent->EndTime) SendLeftovers(player, info);
    if (Now() >= info.ActEvent->EndTime + kDay) {
        info = {};
        Beginning::All().at(Msg::L2C_ActIntergralInfo::kType.name)(player, info, 0);
    }
    info.IsClose = Now() >= info.ActEvent->EndTime;
    if (!info.IsClose && !IsLaterToday(info.NextUpdateTime)) RenewGoals(info);
    return info;
}

void TellPoints(Player& player, Msg::ActIntergralType what) {
    const auto& info = Points(player);
    player.Send<L2C_ActIntergralUpdate>([&](auto& update) {
        update.ActType = what;
        update.Event = info.Event;
        update.Score = info.Score;
        for (const auto& chest : info.ActEvent->Reward) update.RewardState.push_back(chest->RewardState);
    });
}

const On<C2L_ActIntergralInfo> sPointsInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActIntergralInfo>(Points(player));
});
const On<C2L_ActIntergralGetEventReward, L2C_ActIntergralGetEventReward> sPointsGoal(
    [](Player& player, const Msg::C2L_ActIntergralGetEventReward& request, auto& reply) {
        auto& info = Points(player);
        const auto& row = Need(ActIntegralEventBaseManager::instance().Find(request.EventId));
        const auto goal = Find(info.Event, &Msg::ActIntergralEvent::EventId, request.EventId);
        if (info.IsClose) Refuse(ErrorCode::SystemIsClose);
        if (Need(goal).State != Done) Refuse();
        Take(info, *goal, row);
        reply.Oitem = GiveReward(player, row.reward);
        using enum Msg::ActIntergralType;
        for (const auto what : {EventState, ActScore, RewardState}) TellPoints(player, what);
    });
const On<C2L_ActIntergralGetReward, L2C_ActIntergralGetReward> sPointsChest(
    [](Player& player, const Msg::C2L_ActIntergralGetReward& request, auto& reply) {
        auto& info = Points(player);
        auto& chests = info.ActEvent->Reward;
        if (info.IsClose) Refuse(ErrorCode::SystemIsClose);
        if (request.Index < 0 || request.Index >= std::ssize(chests)) Refuse();
        auto& chest = *chests[static_cast<size_t>(request.Index)];
        if (chest.RewardState != Done) Refuse();
        chest.RewardState = Taken;
        reply.Oitem = GiveReward(player, chest.RewardId);
        TellPoints(player, Msg::ActIntergralType::RewardState);
    });
const Counts sPointsCount([](Player& player, Deed deed, int steps) {
    auto& info = Points(player);
    bool isNew = false;
    for (const auto& goal : info.Event) {
        const auto* row = ActIntegralEventBaseManager::instance().Find(goal->EventId);
        if (info.IsClose || !row || goal->State != Open || !Means(kDeeds, row->type, deed)) continue;
        goal->Count = std::min(goal->Count + steps, row->count);
        if (goal->Count == row->count) goal->State = Done;
        isNew = true;
    }
    if (isNew) TellPoints(player, Msg::ActIntergralType::EventState);
});

// ---- The exchanges: two events whose items, from dungeons or for recharging, buy goods in the event's own store

template <class Info, class Row>
bool IsCollecting(const Info& info, const Row* row) {
    return info.IsOpen && row && Now() < info.End - row->EndTime * kDay;
}

// Takes the rest of an event's item from the player, and sends a letter with a little copper for it.
void Recycle(Player& player, int item) {
    constexpr int kLetter = 19, kWorth = 10;
    const int64_t left = CountOwned(player, item);
    if (left <= 0) return;
    Pay(player, {{item, left}});
    SendMail(player, kLetter, {Need(ItemBaseManager::instance().Find(item)).name},
             std::vector<Goods>{{KnownItem::Copper, left * kWorth}});
}

const InitialState<Msg::L2C_ActDropExchangeInfo> sDrops([](Player& player, Msg::L2C_ActDropExchangeInfo& info) {
    OpenForAWeek(info);
    info.ActId = 1;
    Recycle(player, Need(DropExchangeBaseManager::instance().Find(info.ActId)).costID);
});
const On<C2L_ActDropExchangeInfoCommand> sDropsInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_ActDropExchangeInfoCommand>(Current<Msg::L2C_ActDropExchangeInfo>(player));
});
const Counts sDropped([](Player& player, Deed deed, int) {
    if (deed != Deed::Explore) return;
    const auto& info = Current<Msg::L2C_ActDropExchangeInfo>(player);
    const auto* row = DropExchangeBaseManager::instance().Find(info.ActId);
    if (IsCollecting(info, row)) Give(player, {{row->costID, Random(3, 8)}});
});
const On<C2L_BagDropActCleanCommand> sClean([](Player& player, const auto&) {
    const auto& info = Current<Msg::L2C_ActDropExchangeInfo>(player);
    const auto* row = DropExchangeBaseManager::instance().Find(info.ActId);
    if (row && !info.IsOpen) Recycle(player, row->costID);
});

const InitialState<Msg::L2C_ActScoreExchangeInfo> sScores([](Player& player, Msg::L2C_ActScoreExchangeInfo& info) {
    OpenForAWeek(info);
    info.ActId = 1;
    Recycle(player, Need(RechargeExchangeBaseManager::instance().Find(info.ActId)).itemID);
});
const On<C2L_ActScoreExchangeInfoCommand> sScoresInfo([](Player& player, const auto&) {
    const auto& info = Current<Msg::L2C_ActScoreExchangeInfo>(player);
    const auto* row = RechargeExchangeBaseManager::instance().Find(info.ActId);
    if (row && !info.IsOpen) Recycle(player, row->itemID);
    player.SendMessage<L2C_ActScoreExchangeInfoCommand>(info);
});
const Counts sRecharged([](Player& player, Deed deed, int yuan) {
    constexpr int kWhole = 100;  // rates are percents
    if (deed != Deed::Recharge) return;
    Tree(player).RmbCount += yuan;
    player.Send<L2C_ActTreeRefreshNotify>([](auto&) {});
    auto& info = Current<Msg::L2C_ActScoreExchangeInfo>(player);
    const auto* row = RechargeExchangeBaseManager::instance().Find(info.ActId);
    if (!IsCollecting(info, row)) return;
    info.Score += yuan;
    const auto& [rates, steps] = std::tie(row->ScoreP.Percent.Value, row->ScoreP.Score.Value);
    const auto step = std::ranges::upper_bound(steps, info.Score) - steps.begin() - 1;
    Give(player, {{row->itemID, int64_t{yuan} * rates.at(static_cast<size_t>(std::max<ptrdiff_t>(step, 0))) / kWhole}});
    player.Send<L2C_ActScoreExchangeUpdateCommand>([&](auto& update) { update.Score = info.Score; });
});

}  // namespace

}  // namespace practice
