#include "features/arena/arena/ArenaUIController.h"

#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ArenaCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/ErrorCode.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using Msg::L2C_ArenaSelfInfo;

namespace {

const AtLogin<L2C_RspArenaSelfInfo, &ArenaUIController::ReqArenaSelfInfo> sAtLogin{19};
const InTown sBackFromAFight{[] { Game::Get<ArenaUIController>().OpenWnd(); }};

// Returns the list without empty entries, and with only the first entry of each key.
template <class List, class Owner, class Key>
List Unique(const List& list, Key Owner::*key) {
    List unique;
    for (const auto& entry : list)
        if (entry && !Records::Find(unique, key, (*entry).*key)) unique.push_back(entry);
    return unique;
}

}  // namespace

// Replaces mInfo by a changed copy: whoever holds the old record can still read it.
template <class F>
void ArenaUIController::Change(F change) {
    const auto info = std::make_shared<L2C_ArenaSelfInfo>(*mInfo);
    change(*info);
    info->RkPlayer = Unique(info->RkPlayer, &Msg::RankedPlayer::PId);
    mInfo = info;
}

struct ArenaUIController::Replies {
    using Me = ArenaUIController;
    static constexpr int kTooPoor = 137;

    static inline const Handlers sAll{
        On<L2C_RspArenaSelfInfo>{[](Me& me, const L2C_ArenaSelfInfo& reply) {
            me.Change([&](L2C_ArenaSelfInfo& info) { info = reply; });
            me.RequestWhenOver();
            me.Remind();
            Game::EventMgr().Fire(ArenaWndEvent::ArenaSelfInfoEvent{});
        }},
        On<L2C_RspArenaCount>{
            {.texts = {{Msg::ErrorCode::Insufficient, kTooPoor}}},
            [](Me& me, const Msg::L2C_ArenaCount& reply) {
                me.Change([&](L2C_ArenaSelfInfo& info) {
                    info.FreeCount = reply.FreeCount;
                    info.PlayCount = reply.PlayCount;
                    info.RefreshTime = reply.RefreshTime;
                });
                me.RequestWhenOver();
                me.Remind();
                Game::EventMgr().Fire(ArenaWndEvent::ArenaCountEvent{});
            },
        },
        On<L2C_RspArenaReport>{[](Me& me, const Msg::L2C_ArenaReport& reply) {
            me.mArenaReport.assign(reply.Msg.begin(), reply.Msg.end());
            Game::EventMgr().Fire(ArenaWndEvent::ArenaReportEvent{});
        }},
        On<L2C_RspArenaDisplaySet>{
            [](Me& me, const Msg::L2C_ArenaDisplaySet& reply) {
                me.Change([&](L2C_ArenaSelfInfo& info) {
                    info.Displays = reply.Displays;
                    info.FightVal = reply.FightVal;
                });
                Game::EventMgr().Fire(ArenaWndEvent::ArenaDisplaySetEvent{});
            },
        },
        On<L2C_RspArenaChange>{
            [](Me& me, const Msg::L2C_ArenaChange& reply) {
                me.Change([&](L2C_ArenaSelfInfo& info) {
                    info.RkPlayer = reply.RkPlayer;
                    info.RankNum = reply.RankNum;
                    info.ShopNum = reply.ShopNum;
                });
                Game::EventMgr().Fire(ArenaWndEvent::ArenaChangeEvent{});
            },
        },
        On<L2C_RspArenaRanking>{[](Me& me, const Msg::L2C_ArenaRanking& reply) {
            // An answer with the known version and no entries means that the ranking has not changed.
            if (reply.Version != me.mRankVersion || !reply.Datas.empty()) {
                me.mRankVersion = reply.Version;
                const auto ranking = Unique(reply.Datas, &Msg::RankData::PlayerId);
                me.mArenaRanking.assign(ranking.begin(), ranking.end());
            }
            Game::EventMgr().Fire(ArenaWndEvent::ArenaRankingEvent{});
        }},

        // Does nothing: the server sends the scene and the whole fight by itself.
        On<L2C_ArenaStart>{[](Me&, const auto&) {}},
        On<L2C_NoticeArenaSettle>{[](Me& me, const std::shared_ptr<Msg::L2C_ArenaSettle>& notice) {
            me.mSettleData = notice;
            me.ReqArenaSelfInfo();  // asks for the new rank and opponents
            Game::EventMgr().Fire(ArenaWndEvent::ArenaSettleEvent{});
        }},
    };
};

void ArenaUIController::Init() {
    ControllerBase::Init();
    if (!mInfo) mInfo = std::make_shared<L2C_ArenaSelfInfo>();
}

// Forgets the player's state in the arena. mInfo becomes an empty record, not null, as open windows read it.
void ArenaUIController::Reset() {
    ControllerBase::Reset();
    mInfo = std::make_shared<L2C_ArenaSelfInfo>();
    mArenaReport.clear();
    mArenaRanking.clear();
    mRankVersion = 0;
    mSettleData = nullptr;
    mAskedFor = 0;
    mOpenState = false;
    mKnownFights = 0;
}

bool ArenaUIController::IsRanked(int rank) {
    constexpr int kLast = 3000;
    return rank >= 1 && rank <= kLast;
}

// Sets the red dot for new free fights; clears it if no free fight is left.
void ArenaUIController::Remind() {
    const bool isMore = mInfo->FreeCount > std::exchange(mKnownFights, mInfo->FreeCount);
    if (isMore || mInfo->FreeCount < 1)
        Game::Get<RemindController>().SetSign(isMore, Build_Bubble::Arena, Build_Child::Subset_0);
}

// Asks for the player's state again at RefreshTime, when new free fights are due.
void ArenaUIController::RequestWhenOver() {
    if (mInfo->RefreshTime <= HeartBeatController::MSecond() || mInfo->RefreshTime == mAskedFor) return;
    mAskedFor = mInfo->RefreshTime;
    Game::Get<HeartBeatController>().AddHandle(mAskedFor, [this] {
        mKnownFights = 0;
        ReqArenaSelfInfo();
    });
}

// ---- Requests

void ArenaUIController::ReqArenaSelfInfo() { SendCommand<C2L_ReqArenaSelfInfo>(); }
void ArenaUIController::ReqArenaReport() { SendCommand<C2L_ReqArenaReport>(); }
void ArenaUIController::ReqArenaDisplaySet(const std::vector<int64_t>& displays) {
    SendCommand<C2L_ReqArenaDisplaySet>([&](auto& request) { request.Displays = displays; });
}
void ArenaUIController::ReqArenaChange() {
    constexpr float kPatience = 3;  // seconds
    mRefreshing.Begin(kPatience);
    SendCommand<C2L_ReqArenaChange>();
}
void ArenaUIController::ReqArenaRanking() {
    SendCommand<C2L_ReqArenaRanking>([this](auto& request) { request.Version = mRankVersion; });
}
void ArenaUIController::ReqArenaBuyFreeCount() { SendCommand<C2L_ReqArenaBuyFreeCount>(); }

// Asks for a fight against the opponent, unless new opponents are on their way: the server knows him only by his place
// in the list.
void ArenaUIController::ReqArenaStart(int64_t opponent) {
    if (Requests::IsOpen(mRefreshing.Number())) return mRefreshing.TellIfLate();
    const auto& offered = mInfo->RkPlayer;
    const auto place = Records::Place(offered, &Msg::RankedPlayer::PId, opponent);
    if (place == offered.end()) return;
    mSettleData = nullptr;  // forgets the result of an earlier fight
    SendCommand<C2L_ArenaStart>([&](auto& request) { request.Index = static_cast<int>(place - offered.begin()); });
}

void ArenaUIController::ReqExitPvp() {
    mOpenState = true;
    SendCommand<C2L_ArenaExit>();
}

void ArenaUIController::OpenWnd() {
    if (std::exchange(mOpenState, false)) OpenWindow("ArenaWnd");
}

}  // namespace VurHotfixRunTime
