// Modules 49, 52, 55, 58, 59 and 62 to 65: what goes on for a time. Here everything has just begun.
#include "tables/catalogue/Events.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "protocol/WishingWellCommands.h"
#include "tables/catalogue/Draws.h"

namespace practice {

namespace {

enum State { Open, Done, Taken };

template <class Info>
void OpenForAWeek(Info& info) {
    info.IsOpen = true;
    info.Start = Now() - kHour;
    info.End = NextMidnight() + 6 * kDay;
}

// ---- The celebration and the return, alike in all but their tables

template <class Info, class Entry, class EventTable, class RewardTable>
void BeginFeast(Info& info, const EventTable& events, const RewardTable& rewards) {
    for (const auto& row : events.Rows()) {
        info.Item.push_back(std::make_shared<Entry>());
        info.Item.back()->Id = row.id;
    }
    for (const auto& row : rewards.Rows()) {
        info.ScoreReward.push_back(std::make_shared<Entry>());
        info.ScoreReward.back()->Id = row.id;
    }
    if (!info.Item.empty()) {
        info.Item.front()->Count = events.Rows().front().param;
        info.Item.front()->State = Done;
    }
    info.EndTime = NextMidnight() + 6 * kDay;
    info.Day = 1;
}

template <class Info, class EventTable, class Reply>
void GetFromFeast(Player& player, int id, const EventTable& events, Reply& reply) {
    auto& info = player.State<Info>();
    const auto& row = Need(events.Find(id));
    const auto entry = std::ranges::find(info.Item, id, [](const auto& one) { return one->Id; });
    if (entry == info.Item.end() || (*entry)->State != Done) Refuse();
    (*entry)->State = Taken;
    reply.Score = info.Score += row.score;
    reply.Oitem = GiveReward(player, row.reward);
}

const AtFirst<Msg::L2C_SevenDay2Info> sCelebration([](Player&, Msg::L2C_SevenDay2Info& info) {
    BeginFeast<Msg::L2C_SevenDay2Info, Msg::SevenDay2ListItem>(info, SevenDay2EventManager::instance(),
                                                               SevenDay2RewardBaseManager::instance());
});
const On<C2L_SevenDay2GetCommand, L2C_SevenDay2GetCommand> sCelebrationGet([](Player& player,
                                                                              const Msg::C2L_SevenDay2Get& request,
                                                                              auto& reply) {
    GetFromFeast<Msg::L2C_SevenDay2Info>(player, request.Id, SevenDay2EventManager::instance(), reply);
});
const AtFirst<Msg::L2C_SevenDay3Info> sReturn([](Player&, Msg::L2C_SevenDay3Info& info) {
    BeginFeast<Msg::L2C_SevenDay3Info, Msg::SevenDay3ListItem>(info, SevenDay3EventManager::instance(),
                                                               SevenDay3RewardBaseManager::instance());
});
const On<C2L_SevenDay3GetCommand, L2C_SevenDay3GetCommand> sReturnGet([](Player& player,
                                                                         const Msg::C2L_SevenDay3Get& request,
                                                                         auto& reply) {
    GetFromFeast<Msg::L2C_SevenDay3Info>(player, request.Id, SevenDay3EventManager::instance(), reply);
});

// ---- Points and boxes

const AtFirst<Msg::L2C_ActIntergralInfo> sPoints([](Player&, Msg::L2C_ActIntergralInfo& info) {
    constexpr int kBoxes = 5, kFirstReward = 15901;
    info.ActEvent = std::make_shared<Msg::ActEvent>();
    info.ActEvent->StartTime = Now() - kHour;
    info.ActEvent->EndTime = NextMidnight() + 6 * kDay;
    for (int box = 0; box < kBoxes; ++box) {
        info.ActEvent->Reward.push_back(std::make_shared<Msg::ActReward>());
        info.ActEvent->Reward.back()->RewardId = kFirstReward + box;
        info.ActEvent->Reward.back()->RewardScore = 20 * (box + 1);
    }
    for (const auto& row : ActIntegralEventBaseManager::instance().Rows()) {
        info.Event.push_back(std::make_shared<Msg::ActIntergralEvent>());
        info.Event.back()->EventId = row.id;
        info.Event.back()->EventType = row.type;
    }
    if (!info.Event.empty()) {
        info.Event.front()->Count = ActIntegralEventBaseManager::instance().Rows().front().count;
        info.Event.front()->State = Done;
    }
    info.NextUpdateTime = NextMidnight();
});

// ---- The season pass

const AtFirst<Msg::L2C_SeasonPassInfo> sSeason([](Player&, Msg::L2C_SeasonPassInfo& season) {
    season.Level = 1;
    season.ActId = 1;
    season.StartTime = Now() - kHour;
    season.EndTime = NextMidnight() + 30 * kDay;
    for (const auto& row : SeasonPassEventBaseManager::instance().Rows()) {
        auto& events = row.group == 1 ? season.DayEvent : row.group == 2 ? season.WeekEvent : season.FightEvent;
        events.push_back(std::make_shared<Msg::SeasonPassEvent>());
        events.back()->EventId = row.id;
    }
});

const On<C2L_SeasonPassGetCommand, L2C_SeasonPassGetCommand> sSeasonGet([](Player& player,
                                                                           const Msg::C2L_SeasonPassGet& request,
                                                                           auto& reply) {
    constexpr int kFree = 1, kMostLevels = 62;
    auto& season = player.State<Msg::L2C_SeasonPassInfo>();
    const auto& row = Need(SeasonPassRewardManager::instance().Find(season.ActId));
    const bool isFree = request.RowTag == kFree;
    int64_t& taken = isFree ? season.NormalRewardState : season.AdvancedRewardState;
    reply.NormalRewardState = season.NormalRewardState;
    reply.AdvancedRewardState = season.AdvancedRewardState;
    const auto& rewards = (isFree ? row.reward1 : row.reward2).id;
    const int last = std::min({season.Level, kMostLevels, static_cast<int>(rewards.size())});
    if (request.Level < 1 || request.Level > last || (!isFree && !season.RechargeState)) Refuse();
    if (taken >> request.Level & 1) Refuse();
    taken |= int64_t{1} << request.Level;
    reply.NormalRewardState = season.NormalRewardState;
    reply.AdvancedRewardState = season.AdvancedRewardState;
    reply.Oitem = GiveReward(player, rewards[request.Level - 1]);
});

// ---- The money tree and the wishing well

const AtFirst<Msg::L2C_ActTreeInfo> sTree([](Player&, Msg::L2C_ActTreeInfo& tree) {
    OpenForAWeek(tree);
    for (int tier = 0; tier < 5; ++tier) {
        tree.Info.push_back(std::make_shared<Msg::GoldInfo>());
        tree.Info.back()->RmbVal = tier * 3000;
        tree.Info.back()->GoldNeed = 100 * (tier + 1);
    }
    tree.Level = 1;
});

std::shared_ptr<Msg::WishCost> WishPrice(size_t wishes) {
    auto price = std::make_shared<Msg::WishCost>();
    price->ItemId = 101002;
    price->Cost = 20 + 10 * static_cast<int>(wishes);
    return price;
}
const AtFirst<Msg::L2C_ActWishInfo> sWell([](Player&, Msg::L2C_ActWishInfo& well) {
    OpenForAWeek(well);
    well.Cost = WishPrice(0);
});
const On<C2L_ActWishOpt, L2C_ActWishOpt> sWish([](Player& player, const auto&, auto& reply) {
    auto& well = player.State<Msg::L2C_ActWishInfo>();
    std::vector<const ActivityWishBase*> left;
    for (const auto& row : ActivityWishBaseManager::instance().Rows())
        if (!std::ranges::count(well.WishId, row.id)) left.push_back(&row);
    if (left.empty()) Refuse();
    Pay(player, {{well.Cost->ItemId, well.Cost->Cost}});
    const ActivityWishBase& wish = *left[Random(0, static_cast<int>(left.size()) - 1)];
    well.WishId.push_back(wish.id);
    reply.WishId = wish.id;
    reply.Cost = well.Cost = WishPrice(well.WishId.size());
    reply.Oitem = Give(player, {{wish.items.ItemID, wish.items.Num}});
});

// ---- Logins, drops and scores

const AtFirst<Msg::L2C_ActLoginInfo> sLogins([](Player&, Msg::L2C_ActLoginInfo& info) {
    OpenForAWeek(info);
    for (const auto& row : LoginActivityBaseManager::instance().Rows()) {
        info.State.push_back(std::make_shared<Msg::ActLoginState>());
        info.State.back()->Id = row.day;
        info.State.back()->Flag = row.day == 1 ? Done : Open;
    }
});
const On<C2L_ActLoginGetCommand, L2C_ActLoginGetCommand> sLoginsGet([](Player& player,
                                                                       const Msg::C2L_ActLoginGet& request,
                                                                       auto& reply) {
    const auto& row = Need(LoginActivityBaseManager::instance().Find(request.Id));
    const auto day = Find(player.State<Msg::L2C_ActLoginInfo>().State, &Msg::ActLoginState::Id, request.Id);
    if (Need(day).Flag != Done) Refuse();
    day->Flag = Taken;
    reply.State = day;
    reply.Oitem = GiveReward(player, row.rewardbaseID);
});

const AtFirst<Msg::L2C_ActDropExchangeInfo> sDrops([](Player&, Msg::L2C_ActDropExchangeInfo& info) {
    OpenForAWeek(info);
    info.ActId = 1;
});
const AtFirst<Msg::L2C_ActScoreExchangeInfo> sScores([](Player&, Msg::L2C_ActScoreExchangeInfo& info) {
    OpenForAWeek(info);
    info.ActId = 1;
});

}  // namespace

}  // namespace practice
