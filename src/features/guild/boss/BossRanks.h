#pragma once
#include "ui/lists/Rows.h"

namespace Msg {
struct GuildBossLevelRank;
struct GuildBossUserRank;
}  // namespace Msg

namespace VurHotfixRunTime {

// An entry of the boss's rankings, as the texts that its row shows.
struct BossRank {
    std::string name, score;
    std::string people, time;  // for a guild: how many members fought, and how long it took

    // Make the entry of a member or a guild; rank is null while there is no result.
    static BossRank OfMember(const std::string& name, const Msg::GuildBossUserRank* rank);
    static BossRank OfGuild(const std::string& name, const Msg::GuildBossLevelRank* rank);
};

// Lists the entries in the server's order. ownRow shows `own` and its rank in the list, found by name.
void ShowBossRanks(Rows& rows, engine::Node* ownRow, std::vector<BossRank> ranks, const BossRank& own);

std::string OwnGuild();            // name of the player's guild
std::string BossLevel(int level);  // name of a boss's level: "第一关" for 1

}  // namespace VurHotfixRunTime
