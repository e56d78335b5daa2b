// Modules 28, 30, 35 and 44: rewards for logins, time online and levels.
#include "practice/Answer.h"
#include "practice/Claim.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/LoginRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/SignCommands.h"
#include "tables/catalogue/Events.h"

namespace practice {

namespace {

// ---- Rewards for each day: the month's list and that of the first two weeks

std::chrono::year_month MonthOf(int64_t time) {
    using namespace std::chrono;
    // Takes time as milliseconds since 1970 and rounds down to a whole day in UTC. The year stays
    // in the result, so the same month of two years compares as different.
    const year_month_day day{floor<days>(system_clock::time_point(milliseconds(time)))};
    return day.year() / day.month();
}

// Says whether login gifts are shown to the player. After "server guided" none are: each day's gift counts as taken.
bool IsGreeted(Player& player) { return player.Character().GuideFlag != -1; }

// A new player may sign at once: IsSign is true while the day's gift is still open, and CurDay is
// the day that signing would claim.
const InitialState<Msg::L2C_SignInfo> sSign([](Player&, Msg::L2C_SignInfo& sign) {
    sign.IsSign = true;
    sign.CurDay = 1;
    sign.UpdateTime = NextMidnight();
});

// Sets the day and its table row: 101 to 107, then 201 to 207 again and again.
void SetDay(Msg::L2C_LoginRewardInfo& week, int day) {
    constexpr int kWeek = 7, kFirstWeek = 100, kSecondWeek = 200;
    week.Day = day;
    // The remainder counts from 0 within a week, hence the + 1. Day 7 gives 100 + 6 + 1 = 107, day
    // 8 gives 200 + 0 + 1 = 201, and day 15 gives 201 again.
    week.TmpId = (day > kWeek ? kSecondWeek : kFirstWeek) + (day - 1) % kWeek + 1;
}
const InitialState<Msg::L2C_LoginRewardInfo> sWeek([](Player&, Msg::L2C_LoginRewardInfo& week) { SetDay(week, 1); });

// Opens the gifts of a new day, if one has begun. A new month starts over.
void BeginDay(Player& player) {
    auto& sign = player.State<Msg::L2C_SignInfo>();
    auto& week = player.State<Msg::L2C_LoginRewardInfo>();
    // UpdateTime is the midnight that ends the current day, so one millisecond less still lies in
    // that day: for midnight to 1 February this yields January. It must be read before
    // BeginNextDay, which is handed the time to move it on.
    const auto month = MonthOf(sign.UpdateTime - 1);
    if (!BeginNextDay(sign.UpdateTime)) return;
    if (month != MonthOf(Now())) sign.Days = 0;
    sign.IsSign = IsGreeted(player);
    // Days holds the last day signed, so a missed day isn't skipped. With Days at 3, CurDay stays
    // 4 over any number of days until the player signs. The reset above must come first, so that a
    // new month begins at 1.
    sign.CurDay = sign.Days + 1;
    if (!week.HadGet) return;  // the week's next day begins only after this day's gift is taken
    SetDay(week, week.Day + 1);
    // For a player who isn't greeted the new gift is taken from the start, which also lets the
    // week move on again the next day.
    week.HadGet = !IsGreeted(player);
}
// Entering isn't enough, as midnight can pass while the player is online. The handlers below
// therefore call BeginDay themselves before they read the state.
const When sComes(Moment::Enters, &BeginDay);
// Closes only the gifts that are open now and tells the client of both lists. Days and the week's
// day stay as they are.
const When sKnowsAll(Moment::KnowsAll, [](Player& player) {
    player.State<Msg::L2C_SignInfo>().IsSign = false;
    player.State<Msg::L2C_LoginRewardInfo>().HadGet = true;
    player.SendMessage<L2C_RspSignInfo>(player.State<Msg::L2C_SignInfo>());
    player.SendMessage<L2C_LoginRewardInfo>(player.State<Msg::L2C_LoginRewardInfo>());
});

const On<C2L_ReqSignInfo> sSignInfo([](Player& player, const auto&) {
    BeginDay(player);
    player.SendMessage<L2C_RspSignInfo>(player.State<Msg::L2C_SignInfo>());
});

const On<C2L_SignIn, L2C_RspSignObtainItem> sSignIn([](Player& player, const auto&) {
    BeginDay(player);
    auto& sign = player.State<Msg::L2C_SignInfo>();
    const auto month = static_cast<int>(static_cast<unsigned>(MonthOf(Now()).month()));
    // The row is looked up and IsSign tested before anything changes, so a refused request leaves
    // the day open.
    const auto& row = Need(SignBaseManager::instance().Find(month, sign.CurDay));
    if (!sign.IsSign) Refuse();
    sign.IsSign = false;
    // CurDay itself stays until the next BeginDay, so the client still sees today's day as the
    // signed one. DayCount goes on over the months, whereas Days starts over.
    sign.Days = sign.CurDay;
    ++sign.DayCount;
    const Received received = GiveReward(player, row.rewardid);
    player.Send<L2C_RspSignObtainItem>([&](auto& reply) { reply.Oitem = received; });
    player.SendMessage<L2C_RspSignInfo>(sign);
});

const On<C2L_LoginRewardInfo> sWeekInfo([](Player& player, const auto&) {
    BeginDay(player);
    player.SendMessage<L2C_LoginRewardInfo>(player.State<Msg::L2C_LoginRewardInfo>());
});

const On<C2L_LoginRewardGet, L2C_LoginRewardGet> sWeekGet([](Player& player, const auto&, auto& reply) {
    BeginDay(player);
    auto& week = player.State<Msg::L2C_LoginRewardInfo>();
    const auto& row = Need(LoginRewardBaseManager::instance().Find(week.TmpId));
    // Marks the gift as taken and tests the old value in one step. If it was taken before, writing
    // true again changes nothing. TmpId keeps naming this gift until BeginDay moves the week on.
    if (std::exchange(week.HadGet, true)) Refuse();
    reply.Oitem = GiveReward(player, row.rewardbaseID);
});

// ---- Time spent online: it begins at zero each day

void BeginOnline(Msg::L2C_OnlineRewardInfo& online, int64_t begin) {
    // One state for each table row, in the same order, as a reward is addressed by its index.
    // LoginTime begins the running span, and OnlineTime holds the milliseconds of the spans that
    // ended earlier today.
    online.RewardState.assign(OnLineRewardbaseManager::instance().Size(), Open);
    online.LoginTime = begin;
    online.OnlineTime = 0;
}
const InitialState<Msg::L2C_OnlineRewardInfo> sOnline([](Player&, auto& online) { BeginOnline(online, Now()); });

Msg::L2C_OnlineRewardInfo& OnlineToday(Player& player) {
    auto& online = player.State<Msg::L2C_OnlineRewardInfo>();
    // Whole division cuts the time of day off, which gives midnight in UTC. A span that crosses it
    // counts from midnight: online from 23:00 until 00:10, the player has ten minutes today.
    const int64_t midnight = Now() / kDay * kDay;
    if (online.LoginTime < midnight) BeginOnline(online, midnight);
    return online;
}
Msg::L2C_OnlineRewardInfo& Online(Player& player) {
    auto& online = OnlineToday(player);
    // Adds the running span to the ended ones without storing the sum, so calling this often
    // counts nothing twice. With 600,000 ms stored and 90,000 ms running, the result is 690
    // seconds.
    const int64_t seconds = (online.OnlineTime + Now() - online.LoginTime) / 1000;
    const auto& rows = OnLineRewardbaseManager::instance().Rows();
    // The state list is kept with the player and may differ in length from the table, so the
    // shorter one sets the end. Only Open rows turn to Done, so a taken reward can't open again
    // that day.
    for (size_t index = 0; index < std::min(rows.size(), online.RewardState.size()); ++index)
        if (online.RewardState[index] == Open && rows[index].time <= seconds) online.RewardState[index] = Done;
    return online;
}

// OnlineToday may have set LoginTime to midnight, so it's replaced by the present. Otherwise the
// hours since midnight in which the player was away would count.
const When sOnlineBegins(Moment::Enters, [](Player& player) { OnlineToday(player).LoginTime = Now(); });
const When sOnlineEnds(Moment::Leaves, [](Player& player) {
    auto& online = OnlineToday(player);
    // Moves the running span into OnlineTime and restarts it now, so that it isn't added a second
    // time.
    online.OnlineTime += Now() - std::exchange(online.LoginTime, Now());
});

const On<C2L_OnlineRewardInfoCommand> sOnlineInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_OnlineRewardInfoCommand>(Online(player));
});

Received TakeOnline(Player& player, Msg::L2C_OnlineRewardInfo& online, size_t index) {
    // A negative index from the client becomes a huge size_t and fails the range test. The state
    // must be fresh, so callers get it from Online, which turns reached rewards to Done.
    if (index >= online.RewardState.size() || online.RewardState[index] != Done) Refuse();
    online.RewardState[index] = Taken;
    return GiveReward(player, OnLineRewardbaseManager::instance().Rows()[index].rewardId);
}
const On<C2L_OnlineRewardGetCommand, L2C_OnlineRewardGetCommand> sOnlineGet([](Player& player,
                                                                               const Msg::C2L_OnlineRewardGet& request,
                                                                               auto& reply) {
    reply.Index = request.Index;
    reply.Oitem = TakeOnline(player, Online(player), static_cast<size_t>(request.Index));
});
const On<C2L_OnlineRewardGetAllCommand, L2C_OnlineRewardGetAllCommand> sOnlineGetAll([](Player& player, const auto&,
                                                                                        auto& reply) {
    auto& online = Online(player);
    // Takes each finished reward through the same function as a single claim and gathers all goods
    // in one answer. With nothing to take, the request is refused below.
    for (size_t index = 0; index < online.RewardState.size(); ++index) {
        if (online.RewardState[index] != Done) continue;
        reply.Index.push_back(static_cast<int>(index));
        std::ranges::move(TakeOnline(player, online, index), std::back_inserter(reply.Oitem));
    }
    if (reply.Index.empty()) Refuse();
});

// ---- Rewards for levels: the client sees by itself which are reached

enum LevelState { Waits, Claimed };

// Lists every row of the table, as the claim below looks its entry up by Tid.
const InitialState<Msg::L2C_LevelRewardInfo> sLevels([](Player&, Msg::L2C_LevelRewardInfo& levels) {
    for (const auto& row : LevelRewardBaseManager::instance().Rows()) Add(levels.Info).Tid = row.ID;
});
const On<C2L_LevelRewardGetCommand, L2C_LevelRewardGetCommand> sLevelGet([](Player& player,
                                                                            const Msg::C2L_LevelRewardGet& request,
                                                                            auto& reply) {
    const auto& row = Need(LevelRewardBaseManager::instance().Find(request.Tid));
    const auto entry = Find(player.State<Msg::L2C_LevelRewardInfo>().Info, &Msg::LvRewardInfo::Tid, request.Tid);
    // The level is checked here too, whatever the client shows. The std::cmp_less call compares
    // correctly even if one side is unsigned.
    if (Need(entry).State != Waits || std::cmp_less(player.Character().Level, row.level)) Refuse();
    // Set before the entry goes into the answer, so the client gets it as claimed.
    entry->State = Claimed;
    reply.Info = entry;
    reply.Oitem = GiveReward(player, row.reward);
});

}  // namespace

}  // namespace practice
