// Modules 28, 30, 35 and 44: rewards for being here.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/LoginRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/SignCommands.h"
#include "tables/catalogue/Events.h"

namespace practice {

namespace {

enum State { Open, Done, Taken };

// ---- Signing in, day by day

int Month() {
    using namespace std::chrono;
    const year_month_day today{floor<days>(system_clock::time_point(milliseconds(Now())))};
    return static_cast<int>(static_cast<unsigned>(today.month()));
}

const AtFirst<Msg::L2C_SignInfo> sSign([](Player&, Msg::L2C_SignInfo& sign) {
    sign.IsSign = true;
    sign.CurDay = 1;
    sign.UpdateTime = NextMidnight();
});

// A new day, a new chance; a new month starts over.
Msg::L2C_SignInfo& SignToday(Player& player) {
    auto& sign = player.State<Msg::L2C_SignInfo>();
    if (Now() < sign.UpdateTime) return sign;
    using namespace std::chrono;
    const year_month_day last{floor<days>(system_clock::time_point(milliseconds(sign.UpdateTime - 1)))};
    if (static_cast<int>(static_cast<unsigned>(last.month())) != Month()) sign.Days = 0;
    sign.IsSign = true;
    sign.CurDay = sign.Days + 1;
    sign.UpdateTime = NextMidnight();
    return sign;
}

const On<C2L_ReqSignInfo> sSignInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_RspSignInfo>(SignToday(player));
});

const On<C2L_SignIn, L2C_RspSignObtainItem> sSignIn([](Player& player, const auto&) {
    auto& sign = SignToday(player);
    const auto& row = Need(SignBaseManager::instance().Find(Month(), sign.CurDay));
    if (!sign.IsSign) Refuse();
    sign.IsSign = false;
    sign.Days = sign.CurDay;
    ++sign.DayCount;
    const Received received = GiveReward(player, row.rewardid);
    player.Send<L2C_RspSignObtainItem>([&](auto& reply) { reply.Oitem = received; });
    player.SendMessage<L2C_RspSignInfo>(sign);
});

const AtFirst<Msg::L2C_LoginRewardInfo> sWeek([](Player&, Msg::L2C_LoginRewardInfo& week) {
    week.Day = 1;
    week.TmpId = 1;
});
const On<C2L_LoginRewardGet, L2C_LoginRewardGet> sWeekGet([](Player& player, const auto&, auto& reply) {
    auto& week = player.State<Msg::L2C_LoginRewardInfo>();
    const auto& row = Need(LoginRewardBaseManager::instance().Find(week.TmpId * 100 + week.Day));
    if (std::exchange(week.HadGet, true)) Refuse();
    reply.Oitem = GiveReward(player, row.rewardbaseID);
});

// ---- Time spent online

const AtFirst<Msg::L2C_OnlineRewardInfo> sOnline([](Player&, Msg::L2C_OnlineRewardInfo& online) {
    online.RewardState.assign(OnLineRewardbaseManager::instance().Size(), Open);
    online.LoginTime = Now();
});

Msg::L2C_OnlineRewardInfo& Online(Player& player) {
    auto& online = player.State<Msg::L2C_OnlineRewardInfo>();
    const int64_t seconds = (online.OnlineTime + Now() - online.LoginTime) / 1000;
    const auto& rows = OnLineRewardbaseManager::instance().Rows();
    for (size_t index = 0; index < std::min(rows.size(), online.RewardState.size()); ++index)
        if (online.RewardState[index] == Open && rows[index].time <= seconds) online.RewardState[index] = Done;
    return online;
}

const On<C2L_OnlineRewardInfoCommand> sOnlineInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_OnlineRewardInfoCommand>(Online(player));
});
const On<C2L_OnlineRewardGetCommand, L2C_OnlineRewardGetCommand> sOnlineGet([](Player& player,
                                                                               const Msg::C2L_OnlineRewardGet& request,
                                                                               auto& reply) {
    auto& online = Online(player);
    const size_t index = static_cast<size_t>(request.Index);
    reply.Index = request.Index;
    if (index >= online.RewardState.size() || online.RewardState[index] != Done) Refuse();
    online.RewardState[index] = Taken;
    reply.Oitem = GiveReward(player, OnLineRewardbaseManager::instance().Rows()[index].rewardId);
});

// ---- Levels

Msg::L2C_LevelRewardInfo& Levels(Player& player) {
    auto& levels = player.State<Msg::L2C_LevelRewardInfo>();
    const int level = static_cast<int>(player.State<Msg::CharacterData>().Level);
    for (const auto& entry : levels.Info) {
        const auto* row = LevelRewardBaseManager::instance().Find(entry->Tid);
        if (row && entry->State == Open && row->level <= level) entry->State = Done;
    }
    return levels;
}

const AtFirst<Msg::L2C_LevelRewardInfo> sLevels([](Player&, Msg::L2C_LevelRewardInfo& levels) {
    for (const auto& row : LevelRewardBaseManager::instance().Rows()) {
        levels.Info.push_back(std::make_shared<Msg::LvRewardInfo>());
        levels.Info.back()->Tid = row.ID;
    }
});
const On<C2L_LevelRewardInfoCommand> sLevelInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_LevelRewardInfoCommand>(Levels(player));
});
const On<C2L_LevelRewardGetCommand, L2C_LevelRewardGetCommand> sLevelGet([](Player& player,
                                                                            const Msg::C2L_LevelRewardGet& request,
                                                                            auto& reply) {
    const auto& row = Need(LevelRewardBaseManager::instance().Find(request.Tid));
    const auto entry = Find(Levels(player).Info, &Msg::LvRewardInfo::Tid, request.Tid);
    if (Need(entry).State != Done) Refuse();
    entry->State = Taken;
    reply.Info = entry;
    reply.Oitem = GiveReward(player, row.reward);
});

}  // namespace

}  // namespace practice
