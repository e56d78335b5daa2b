#pragma once
#include "ui/lists/Rows.h"

namespace Msg {
struct GuildBossLevelRank;
struct GuildBossUserRank;
}  // namespace Msg

namespace VurHotfixRunTime {

// An entry of the boss's rankings, in the words of its row.
struct BossRank {
    std::string name, score;
    std::string people, time;  // for rows that have room for them

    // Without an entry: one who has none yet.
    static BossRank OfMember(const std::string& name, const Msg::GuildBossUserRank* rank);
    static BossRank OfGuild(const std::string& name, const Msg::GuildBossLevelRank* rank);
};

// In the server's order. The player's own entry stands apart, too; its place is that of its name.
void ShowBossRanks(Rows& rows, engine::Node* ownRow, std::vector<BossRank> ranks, const BossRank& own);

std::string OwnGuild();            // its name
std::string BossLevel(int level);  // "第一关"

}  // namespace VurHotfixRunTime
