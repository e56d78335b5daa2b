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
    std::string people, time;  // shown by rows that have these texts

    // Make an entry; rank is null while there is no result.
    static BossRank OfMember(const std::string& name, const Msg::GuildBossUserRank* rank);
    static BossRank OfGuild(const std::string& name, const Msg::GuildBossLevelRank* rank);
};

// Shows the entries in the server's order, and the own one in ownRow, with the place at which its name stands.
void ShowBossRanks(Rows& rows, engine::Node* ownRow, std::vector<BossRank> ranks, const BossRank& own);

std::string OwnGuild();            // name of the player's guild
std::string BossLevel(int level);  // "第一关"

}  // namespace VurHotfixRunTime
