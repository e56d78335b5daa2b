#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
enum class SetModeType : int32_t;
struct GuildBossLevelRankInfo;
struct L2C_GuildBossUIinfo;
}  // namespace Msg

namespace VurHotfixRunTime {

struct GuildBossUIinfoEvent {};  // the guild's boss, the rankings or the player's fights were received

// Keeps what the server tells of the guild's bosses, which the members beat together, level by level: how far they are,
// who hurt the bosses most, and how many fights the player has left.
class GuildBossController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The bosses and the rankings; null until the server has sent them
    const std::shared_ptr<const Msg::L2C_GuildBossUIinfo>& GuildBossUIinfo() const { return mInfo; }
    // Returns the guilds' results at a level of the boss, counted from 1.
    std::shared_ptr<const Msg::GuildBossLevelRankInfo> GetRankInfo(int level) const;

    // ---- Requests. Both Req... functions use the last answer while it is fresh, without asking the server.
    void ReqGuildBossUIinfo();
    void ReqGuildBossAllRankInfo();  // opens the ranking of all guilds
    void C2L_GuildBossStart();       // starts the fight, or tells the player why not
    void C2L_GuildBossReady();
    void C2L_GuildBossFight();
    void C2L_GuildBossSetMode(Msg::SetModeType mode);
    void C2L_GuildBossLeave();  // leaves after the fight's end
    void C2L_ExitGuildBoss();   // leaves before the fight's end
    void OnLeft();              // called when the scene is left: later requests ask the server anew

private:
    struct Replies;
    std::shared_ptr<const Msg::L2C_GuildBossUIinfo> mInfo;
    std::vector<std::shared_ptr<const Msg::GuildBossLevelRankInfo>> mRanks;
    int64_t mInfoEnd = 0, mRanksEnd = 0;  // when mInfo and mRanks stop being fresh, in the server's milliseconds
    SendOnce mStart;
};

}  // namespace VurHotfixRunTime
