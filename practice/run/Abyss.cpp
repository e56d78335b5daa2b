// Module 48: the floors of the abyss, and who has beaten their bosses.
#include "practice/run/Abyss.h"

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Group.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "practice/Server.h"
#include "practice/run/Answers.h"
#include "practice/run/Map.h"
#include "practice/run/Rolls.h"
#include "protocol/AbyssCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Towers.h"

namespace practice {

namespace {

// ---- Entries: there are some each day, and a few more for ingots

constexpr int kPrices[]{20, 50};  // in ingots, as the client's questions name them

// Returns the player's own record, which callers change in place. The first call on a new day
// rebuilds the list with one blank record for each floor, so entries used and entries bought start
// again together. A floor without a row is refused.
Msg::AbyssRecord& RecordOf(Player& player, int floor) {
    auto& floors = player.State<Msg::L2C_AbyssMapInfo>();
    if (BeginNextDay(floors.UpdateTime)) {
        floors.AbyssRecord.clear();
        for (const AbyssBase& row : AbyssBaseManager::instance().Rows()) Add(floors.AbyssRecord).Id = row.id;
    }
    return Need(Find(floors.AbyssRecord, &Msg::AbyssRecord::Id, floor));
}

const On<C2L_AbyssMapInfoCMD, L2C_AbyssMapInfoCMD> sFloors([](Player& player, const auto&, auto& reply) {
    for (const AbyssBase& floor : AbyssBaseManager::instance().Rows()) {
        // Copies the record, so the reply doesn't share it with the player's state.
        reply.AbyssRecord.push_back(std::make_shared<Msg::AbyssRecord>(RecordOf(player, floor.id)));
        if (const auto* battle = BattleBaseManager::instance().Find(floor.id))
            reply.MapInfo.push_back(MakeMap(*battle, player.server.whims.First()));
    }
    reply.UpdateTime = NextMidnight();
});
const On<C2L_AbyssBuyCountCMD, L2C_AbyssBuyCountCMD> sBuy([](Player& player, const Msg::C2L_AbyssBuyCount& request,
                                                             auto&) {
    // Count holds the entries used, not those left. A bought entry therefore lowers it, if need be
    // below 0, and HasEntry compares it with the floor's fixed limit.
    const AbyssBase& floor = Need(AbyssBaseManager::instance().Find(request.Id));
    Msg::AbyssRecord& record = RecordOf(player, floor.id);
    if (record.PayCount >= floor.count2) Refuse();
    // The first purchase costs 20 and the second 50; the index stops at the last price, so later
    // ones cost 50 too. Paying comes before the counters change, so that a refused payment leaves
    // them alone.
    Pay(player, {{KnownItem::Gold, kPrices[std::min<size_t>(record.PayCount, std::size(kPrices) - 1)]}});
    ++record.PayCount;
    --record.Count;
});

// An entry is used up when the run sets out, not when it is won.
const When sSetsOut(Moment::SetsOut, [](Player& player) {
    const auto run = RunOf(player);
    if (!run || !IsAbyss(run->battle)) return;
    Msg::AbyssRecord& record = RecordOf(player, run->battle.id);
    ++record.Count;
    player.Send<L2C_AbyssCountUpateCMD>(
        [&](auto& update) { update.AbyssRecord = std::make_shared<Msg::AbyssRecord>(record); });
});

// ---- Rankings: one for each boss, for the whole server

using Team = std::vector<std::shared_ptr<Msg::TeamPlayer>>;

// Adds a time and keeps the 20 fastest. The first team ever entered stays in FirstTeam, even after
// it drops out of the list. The sort is stable, so of two equal times the earlier entry ranks
// higher. Places count from 0 and are renumbered each time, since one entry can shift the others.
void Enter(Msg::AbyssRankData& ranking, const Team& team, double seconds) {
    constexpr size_t kMost = 20;
    if (ranking.FirstTeam.empty()) ranking.FirstTeam = team;
    auto& entry = Add(ranking.Rank);
    entry.Team = team;
    entry.Time = seconds;
    std::ranges::stable_sort(ranking.Rank, {}, &Msg::AbyssRankItem::Time);
    if (ranking.Rank.size() > kMost) ranking.Rank.pop_back();
    int place = 0;
    for (const auto& rank : ranking.Rank) rank->Idx = place++;
}

// Returns a boss's ranking. It begins with teams of neighbours, fewer on lower floors.
Msg::AbyssRankData& RankingOf(Server& server, const AbyssBossBase& boss) {
    constexpr size_t kSeats = 4;
    constexpr double kFirstTime = 95;
    auto& ranking = Group(server, 0).State<Msg::AbyssRankData>(boss.id);
    // The old BossId is 0 only on the first call, so the neighbours are entered just once.
    if (std::exchange(ranking.BossId, boss.id)) return ranking;
    const auto* floor = AbyssBaseManager::instance().Find(boss.mapId);
    std::vector<Player*> able;
    for (Player* neighbour : Neighbours(server))
        if (floor && static_cast<int>(neighbour->Character().Level) >= floor->lvlimit) able.push_back(neighbour);
    // Each able neighbour leads one team, and the seats after him go to the next in the list,
    // wrapping round. With two able neighbours the teams are 0, 1 and 1, 0.
    for (size_t team = 0; team < able.size(); ++team) {
        Team members;
        for (size_t seat = 0; seat < std::min(kSeats, able.size()); ++seat)
            members.push_back(PersonAs<Msg::TeamPlayer>(*able[(team + seat) % able.size()]));
        // For a boss whose id ends in 3, team 0 takes 95 + 39 = 134 seconds and team 1 takes 175.
        Enter(ranking, members, kFirstTime + static_cast<double>(boss.id % 10 * 13 + static_cast<int>(team) * 41));
    }
    return ranking;
}

const On<C2L_AbyssRankCMD, L2C_AbyssRankCMD> sRank([](Player& player, const Msg::C2L_AbyssRank& request, auto& reply) {
    const AbyssBossBase& boss = Need(AbyssBossBaseManager::instance().Find(request.BossId));
    reply.Datas = std::make_shared<Msg::AbyssRankData>(RankingOf(player.server, boss));
});

}  // namespace

bool IsAbyss(const BattleBase& battle) { return battle.levelType == BattleBase::Abyss; }

bool HasEntry(Player& player, int floor) {
    return RecordOf(player, floor).Count < Need(AbyssBaseManager::instance().Find(floor)).count1;
}

// Does nothing for objects that have no row among the abyss bosses.
void SettleBoss(Run& run, const Msg::MapObjectData& object) {
    const auto* boss = AbyssBossBaseManager::instance().Find(object.SceneObjectID);
    if (!boss) return;
    Team team;
    // Takes only units that are their own owners: their Uuid is a player's id, which PlayerOf
    // needs.
    for (const auto& unit : run.team)
        if (unit->OwnerId == unit->Uuid) team.push_back(PersonAs<Msg::TeamPlayer>(run.server.PlayerOf(unit->Uuid)));
    // Clock times are in milliseconds, rankings in seconds.
    Enter(RankingOf(run.server, *boss), team, static_cast<double>(Now() - run.began) / 1000);
    BeginRoll(run, *boss, team);
}

}  // namespace practice
