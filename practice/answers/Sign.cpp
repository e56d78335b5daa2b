// Modules 28, 30, 35 and 44: rewards for being here.
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Results.h"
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
    const year_month_day today{floor<days>(system_clock::now())};
    return static_cast<int>(static_cast<unsigned>(today.month()));
}

const AtFirst<Msg::L2C_SignInfo> sSign([](Session&, Msg::L2C_SignInfo& sign) {
    sign.IsSign = true;
    sign.CurDay = 1;
    sign.UpdateTime = NextMidnight();
});

// A new day, a new chance; a new month starts over.
std::shared_ptr<Msg::L2C_SignInfo> SignToday(Session& session) {
    const auto sign = session.Read<Msg::L2C_SignInfo>();
    if (Now() < sign->UpdateTime) return sign;
    using namespace std::chrono;
    const year_month_day last{floor<days>(system_clock::time_point(milliseconds(sign->UpdateTime - 1)))};
    if (static_cast<int>(static_cast<unsigned>(last.month())) != Month()) sign->Days = 0;
    sign->IsSign = true;
    sign->CurDay = sign->Days + 1;
    sign->UpdateTime = NextMidnight();
    session.Write(*sign);
    return sign;
}

const On<C2L_ReqSignInfo> sSignInfo([](Session& session, const auto&) {
    session.SendMessage<L2C_RspSignInfo>(*SignToday(session));
});

const On<C2L_SignIn> sSignIn([](Session& session, const auto&) {
    const auto sign = SignToday(session);
    const auto* row = SignBaseManager::instance().Find(Month(), sign->CurDay);
    if (!sign->IsSign || !row) return;
    sign->IsSign = false;
    sign->Days = sign->CurDay;
    ++sign->DayCount;
    session.Write(*sign);
    const Received received = GiveReward(session, row->rewardid);
    session.Send<L2C_RspSignObtainItem>([&](auto& reply) { reply.Oitem = received; });
    session.SendMessage<L2C_RspSignInfo>(*sign);
});

const AtFirst<Msg::L2C_LoginRewardInfo> sWeek([](Session&, Msg::L2C_LoginRewardInfo& week) {
    week.Day = 1;
    week.TmpId = 1;
});
const On<C2L_LoginRewardGet> sWeekGet([](Session& session, const auto&) {
    const auto week = session.Read<Msg::L2C_LoginRewardInfo>();
    const auto* row = LoginRewardBaseManager::instance().Find(week->TmpId * 100 + week->Day);
    const bool isNew = row && !std::exchange(week->HadGet, true);
    session.Write(*week);
    const Received received = isNew ? GiveReward(session, row->rewardbaseID) : Received();
    session.Send<L2C_LoginRewardGet>([&](auto& reply) {
        reply.RetCode = isNew ? kOk : kRefused;
        reply.Oitem = received;
    });
});

// ---- Time spent online

const AtFirst<Msg::L2C_OnlineRewardInfo> sOnline([](Session&, Msg::L2C_OnlineRewardInfo& online) {
    online.RewardState.assign(OnLineRewardbaseManager::instance().Size(), Open);
    online.LoginTime = Now();
});

std::shared_ptr<Msg::L2C_OnlineRewardInfo> Online(Session& session) {
    const auto online = session.Read<Msg::L2C_OnlineRewardInfo>();
    const int64_t seconds = (online->OnlineTime + Now() - online->LoginTime) / 1000;
    const auto& rows = OnLineRewardbaseManager::instance().Rows();
    for (size_t index = 0; index < std::min(rows.size(), online->RewardState.size()); ++index)
        if (online->RewardState[index] == Open && rows[index].time <= seconds) online->RewardState[index] = Done;
    return online;
}

const On<C2L_OnlineRewardInfoCommand> sOnlineInfo([](Session& session, const auto&) {
    session.SendMessage<L2C_OnlineRewardInfoCommand>(*Online(session));
});
const On<C2L_OnlineRewardGetCommand> sOnlineGet([](Session& session, const Msg::C2L_OnlineRewardGet& request) {
    const auto online = Online(session);
    const size_t index = static_cast<size_t>(request.Index);
    const bool isReady = index < online->RewardState.size() && online->RewardState[index] == Done;
    if (isReady) online->RewardState[index] = Taken;
    session.Write(*online);
    const Received received =
        isReady ? GiveReward(session, OnLineRewardbaseManager::instance().Rows()[index].rewardId) : Received();
    session.Send<L2C_OnlineRewardGetCommand>([&](auto& reply) {
        reply.RetCode = isReady ? kOk : kRefused;
        reply.Oitem = received;
        reply.Index = request.Index;
    });
});

// ---- Levels

std::shared_ptr<Msg::L2C_LevelRewardInfo> Levels(Session& session) {
    const auto levels = session.Read<Msg::L2C_LevelRewardInfo>();
    const int level = static_cast<int>(session.Read<Msg::CharacterData>()->Level);
    for (const auto& entry : levels->Info) {
        const auto* row = LevelRewardBaseManager::instance().Find(entry->Tid);
        if (row && entry->State == Open && row->level <= level) entry->State = Done;
    }
    return levels;
}

const AtFirst<Msg::L2C_LevelRewardInfo> sLevels([](Session&, Msg::L2C_LevelRewardInfo& levels) {
    for (const auto& row : LevelRewardBaseManager::instance().Rows()) {
        levels.Info.push_back(std::make_shared<Msg::LvRewardInfo>());
        levels.Info.back()->Tid = row.ID;
    }
});
const On<C2L_LevelRewardInfoCommand> sLevelInfo([](Session& session, const auto&) {
    session.SendMessage<L2C_LevelRewardInfoCommand>(*Levels(session));
});
const On<C2L_LevelRewardGetCommand> sLevelGet([](Session& session, const Msg::C2L_LevelRewardGet& request) {
    const auto levels = Levels(session);
    const auto* row = LevelRewardBaseManager::instance().Find(request.Tid);
    for (const auto& entry : levels->Info) {
        if (!row || entry->Tid != request.Tid || entry->State != Done) continue;
        entry->State = Taken;
        session.Write(*levels);
        const Received received = GiveReward(session, row->reward);
        return session.Send<L2C_LevelRewardGetCommand>([&](auto& reply) {
            reply.Oitem = received;
            reply.Info = entry;
        });
    }
    session.Send<L2C_LevelRewardGetCommand>([](auto& reply) { reply.RetCode = kRefused; });
});

}  // namespace

}  // namespace practice
