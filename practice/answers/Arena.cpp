// Modules 25, 36 and 37: the arena, and matches against other players.
#include "practice/Answer.h"
#include "practice/Lists.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"

namespace practice {

namespace {

constexpr int kChallenges = 5, kLastRank = 500;

std::vector<std::shared_ptr<Msg::RankedPlayer>> Opponents(Server& server) {
    std::vector<std::shared_ptr<Msg::RankedPlayer>> players;
    for (int index = 7; index < 10; ++index) {
        players.push_back(Show<Msg::RankedPlayer>(NeighbourAt(server, index)));
        players.back()->RankNum = kLastRank - 10 * (10 - index) - Random(0, 9);
        players.back()->RoleId = {1, 2001, 0, 0};
    }
    return players;
}

const AtFirst<Msg::L2C_ArenaSelfInfo> sArena([](Player& player, Msg::L2C_ArenaSelfInfo& info) {
    info.Displays = {1, 0, 0, 0};
    info.FightVal = player.Character().FightVal;
    info.RkPlayer = Opponents(player.server);
    info.FreeCount = info.PlayCount = kChallenges;
    info.RankNum = kLastRank;
    info.RefreshTime = NextMidnight();
});

const On<C2L_ReqArenaChange, L2C_RspArenaChange> sOthers([](Player& player, const auto&, auto& reply) {
    auto& info = player.State<Msg::L2C_ArenaSelfInfo>();
    info.RkPlayer = Opponents(player.server);
    reply.RkPlayer = info.RkPlayer;
    reply.RankNum = info.RankNum;
    reply.ShopNum = info.ShopNum;
});

const On<C2L_ReqArenaDisplaySet, L2C_RspArenaDisplaySet> sDefence([](Player& player,
                                                                     const Msg::C2L_ArenaDisplaySet& request,
                                                                     auto& reply) {
    auto& info = player.State<Msg::L2C_ArenaSelfInfo>();
    info.Displays = reply.Displays = request.Displays;
    reply.FightVal = info.FightVal;
});

const On<C2L_ReqArenaRanking, L2C_RspArenaRanking> sRanking([](Player& player, const auto&, auto& reply) {
    reply.Version = 1;
    for (Player* other : Neighbours(player.server)) {
        reply.Datas.push_back(Show<Msg::RankData>(*other));
        reply.Datas.back()->RankNum = static_cast<int>(reply.Datas.size());
    }
});

// ---- Matches

const AtFirst<Msg::L2C_PvpUIInfo> sMatches([](Player&, Msg::L2C_PvpUIInfo& info) {
    info.Displays = {1, 0, 0, 0};
    info.SegmentLv = 1;
    info.TickCount = 10;
    info.TickUpdateTime = NextMidnight();
    info.IsOpne = true;
});

const On<C2L_PvpDisplaySet, L2C_PvpDisplaySet> sLineUp([](Player& player, const Msg::C2L_PvpDisplaySet& request,
                                                          auto& reply) {
    player.State<Msg::L2C_PvpUIInfo>().Displays = reply.Displays = request.Displays;
});

const On<C2L_PvpRank, L2C_PvpRank> sMatchRanking([](Player& player, const auto&, auto& reply) {
    for (Player* other : Neighbours(player.server)) {
        reply.Infos.push_back(Show<Msg::PvpRankPlayer>(*other));
        reply.Infos.back()->SegmentLv = reply.Infos.back()->PlayerLv / 5 + 1;
    }
});

const On<C2L_IsInPvpBattleCommand, L2C_IsInPvpBattleCommand> sIsIn([](Player&, const auto&, auto&) {
    Refuse();
});  // there is none

}  // namespace

}  // namespace practice
