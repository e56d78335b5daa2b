// Modules 25, 36, 37 and 42: the arena, matches against other players, and the world's boss.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Neighbours.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/CreateRole.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/Units.h"
#include "protocol/WorldBossCommands.h"

namespace practice {

namespace {

constexpr int kChallenges = 5, kLastRank = 500;

// The field names that these messages share.
template <class Entry>
std::shared_ptr<Entry> Ranked(const Neighbour& neighbour, int rank) {
    auto entry = std::make_shared<Entry>();
    entry->Name = neighbour.name;
    entry->RankNum = rank;
    entry->FightVal = neighbour.fight;
    entry->Plv = neighbour.level;
    entry->NorAttr = std::make_shared<Msg::NorAttr>();
    return entry;
}

std::vector<std::shared_ptr<Msg::RankedPlayer>> Opponents() {
    std::vector<std::shared_ptr<Msg::RankedPlayer>> players;
    for (int index = 7; index < 10; ++index) {
        const Neighbour& neighbour = kNeighbours[index];
        players.push_back(Ranked<Msg::RankedPlayer>(neighbour, kLastRank - 10 * (10 - index) - Random(0, 9)));
        players.back()->PId = neighbour.id;
        players.back()->PRoleId = neighbour.role;
        players.back()->RoleId = {1, 2001, 0, 0};
    }
    return players;
}

const AtFirst<Msg::L2C_ArenaSelfInfo> sArena([](Player& player, Msg::L2C_ArenaSelfInfo& info) {
    info.Displays = {1, 0, 0, 0};
    info.FightVal = player.State<Msg::CharacterData>().FightVal;
    info.RkPlayer = Opponents();
    info.FreeCount = info.PlayCount = kChallenges;
    info.RankNum = kLastRank;
    info.RefreshTime = NextMidnight();
});

const On<C2L_ReqArenaChange> sOthers([](Player& player, const auto&) {
    auto& info = player.State<Msg::L2C_ArenaSelfInfo>();
    info.RkPlayer = Opponents();
    player.Send<L2C_RspArenaChange>([&](auto& reply) {
        reply.RkPlayer = info.RkPlayer;
        reply.RankNum = info.RankNum;
        reply.ShopNum = info.ShopNum;
    });
});

const On<C2L_ReqArenaDisplaySet> sDefence([](Player& player, const Msg::C2L_ArenaDisplaySet& request) {
    auto& info = player.State<Msg::L2C_ArenaSelfInfo>();
    info.Displays = request.Displays;
    player.Send<L2C_RspArenaDisplaySet>([&](auto& reply) {
        reply.Displays = info.Displays;
        reply.FightVal = info.FightVal;
    });
});

const On<C2L_ReqArenaRanking> sRanking([](Player& player, const auto&) {
    player.Send<L2C_RspArenaRanking>([](auto& reply) {
        reply.Version = 1;
        for (const Neighbour& neighbour : kNeighbours) {
            reply.Datas.push_back(Ranked<Msg::RankData>(neighbour, static_cast<int>(reply.Datas.size()) + 1));
            reply.Datas.back()->PlayerId = neighbour.id;
            reply.Datas.back()->RoleId = neighbour.role;
        }
    });
});

// ---- Matches

const AtFirst<Msg::L2C_PvpUIInfo> sMatches([](Player&, Msg::L2C_PvpUIInfo& info) {
    info.Displays = {1, 0, 0, 0};
    info.SegmentLv = 1;
    info.TickCount = 10;
    info.TickUpdateTime = NextMidnight();
    info.IsOpne = true;
});

const On<C2L_PvpDisplaySet> sLineUp([](Player& player, const Msg::C2L_PvpDisplaySet& request) {
    auto& info = player.State<Msg::L2C_PvpUIInfo>();
    info.Displays = request.Displays;
    player.Send<L2C_PvpDisplaySet>([&](auto& reply) { reply.Displays = info.Displays; });
});

const On<C2L_PvpRank> sMatchRanking([](Player& player, const auto&) {
    player.Send<L2C_PvpRank>([](auto& reply) {
        for (const Neighbour& neighbour : kNeighbours) {
            reply.Infos.push_back(std::make_shared<Msg::PvpRankPlayer>());
            Msg::PvpRankPlayer& player = *reply.Infos.back();
            player.PlayerId = neighbour.id;
            player.Name = neighbour.name;
            player.RoleId = neighbour.role;
            player.PlayerLv = neighbour.level;
            player.SegmentLv = neighbour.level / 5 + 1;
            player.FightVal = neighbour.fight;
            player.NorAttr = std::make_shared<Msg::NorAttr>();
        }
    });
});

const On<C2L_IsInPvpBattleCommand> sIsIn([](Player& player, const auto&) {
    player.Send<L2C_IsInPvpBattleCommand>([](auto& reply) { reply.Result = kRefused; });  // there is none
});

// ---- The world's boss

const AtFirst<Msg::L2C_WbUIinfo> sBoss([](Player&, Msg::L2C_WbUIinfo& info) {
    constexpr int kBoss = 3201, kFights = 3;
    info.BossInfo = std::make_shared<Msg::BossInfo>();
    info.BossInfo->PercentHp = 1;
    info.BossInfo->UnitID = kBoss;
    info.BossInfo->Level = 30;
    info.Count = kFights;
    for (int rank = 1; rank <= 5; ++rank) {
        info.Ranks.push_back(std::make_shared<Msg::Rank>());
        info.Ranks.back()->Name = kNeighbours[rank - 1].name;
        info.Ranks.back()->HurtHp = kNeighbours[rank - 1].fight * 12;
        info.Ranks.back()->Index = rank;
    }
    info.SelfRank = std::make_shared<Msg::Rank>();
    info.SelfRank->Index = -1;
});

}  // namespace

}  // namespace practice
