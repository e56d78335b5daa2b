#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
enum class SetModeType : int32_t;
struct GuildBossLevelRankInfo;
struct L2C_GuildBossUIinfo;
}  // namespace Msg

namespace VurHotfixRunTime {

struct GuildBossUIinfoEvent {};  // the guild's boss, the rankings or the player's fights are known anew

// The guild's boss: the members fight a chain of them together, level by level. The server keeps how far they are, who
// hurt them most, and how often one may still fight.
class GuildBossController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- What is known; null before the server told
    const std::shared_ptr<const Msg::L2C_GuildBossUIinfo>& GuildBossUIinfo() const { return mInfo; }
    // How the guilds stand at a level, from 1.
    std::shared_ptr<const Msg::GuildBossLevelRankInfo> GetRankInfo(int level) const;

    // ---- Requests. What is fresh is not asked for again.
    void ReqGuildBossUIinfo();
    void ReqGuildBossAllRankInfo();  // opens the ranking of all guilds
    void C2L_GuildBossStart();       // tells the player what is in the way
    void C2L_GuildBossReady();
    void C2L_GuildBossFight();
    void C2L_GuildBossSetMode(Msg::SetModeType mode);
    void C2L_GuildBossLeave();  // after the fight
    void C2L_ExitGuildBoss();   // before its end
    void OnLeft();              // the scene: nothing is fresh any more

private:
    struct Replies;
    std::shared_ptr<const Msg::L2C_GuildBossUIinfo> mInfo;
    std::vector<std::shared_ptr<const Msg::GuildBossLevelRankInfo>> mRanks;
    int64_t mInfoEnd = 0, mRanksEnd = 0;  // until then they are fresh, in the server's milliseconds
    SendOnce mStart;
};

}  // namespace VurHotfixRunTime
