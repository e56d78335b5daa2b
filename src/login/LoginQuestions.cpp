// What is asked at login on behalf of features that have no controller yet. A feature that has one asks by itself
// (framework/AtLogin.h), which puts its line here out of force.
#include "framework/AtLogin.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/BuildCommands.h"
#include "protocol/EliteBossCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/SignCommands.h"
#include "protocol/WorldBossCommands.h"

namespace VurHotfixRunTime {

namespace {

const AskedAtLogin<L2C_RspSignInfo, C2L_ReqSignInfo> sStage1{1};                    // Pending("SignController")
const AskedAtLogin<L2C_ManorSysInfoCommand, C2L_ManorSysInfoCommand> sStage10{10};  // Pending("ManorController")
const AskedAtLogin<L2C_RspBuildInfoCommand, C2L_ReqBuildInfoCommand> sStage11{11};  // Pending("TavernController")
const AskedAtLogin<L2C_GuildInfo, C2L_GuildInfo> sStage15{15};                // Pending("GuildController")
const AskedAtLogin<L2C_GuildSkillsInfo, C2L_GuildSkillsInfo> sStage16{16};    // Pending("GuildController")
const AskedAtLogin<L2C_GuildAppLyList, C2L_GuildApplyList> sStage17{17};      // Pending("GuildController")
const AskedAtLogin<L2C_RspArenaSelfInfo, C2L_ReqArenaSelfInfo> sStage19{19};  // Pending("ArenaUIController")
const AskedAtLogin<L2C_OnlineRewardInfoCommand, C2L_OnlineRewardInfoCommand> sStage20{
    20};                                                                            // Pending("OnlineRewardController")
const AskedAtLogin<L2C_EliteBossInfo, C2L_EliteBossInfo> sStage21{21};              // Pending("EliteBossController")
const AskedAtLogin<L2C_SevenDayInfoCommand, C2L_SevenDayInfoCommand> sStage22{22};  // Pending("SevenDayController")
const AskedAtLogin<L2C_LevelRewardInfoCommand, C2L_LevelRewardInfoCommand> sStage23{
    23};                                                                          // Pending("LevelRewardController")
const AskedAtLogin<L2C_RechargeCardInfo, C2L_RechargeCardInfo> sStage27{27};      // Pending("RechargeController")
const AskedAtLogin<L2C_InvestInfo, C2L_InvestInfo> sStage29{29};  // Pending("RechargeController")
const AskedAtLogin<L2C_RechargeCountReward, C2L_RechargeCountReward> sStage30{30};  // Pending("RechargeController")
const AskedAtLogin<L2C_RechargeStoreInfo, C2L_RechargeStoreInfo> sStage32{32};      // Pending("RechargeController")
const AskedAtLogin<L2C_RechargeStateUpdate, C2L_RechargeState> sStage34{34};        // Pending("RechargeController")
const AskedAtLogin<L2C_WbUIinfoCommand, C2L_WbUIinfoCommand> sStage45{45, 47.5};
const AskedAtLogin<L2C_PvpUIInfo, C2L_PvpUIInfo> sStage48{48};                    // Pending("PVPUIController")
const AskedAtLogin<L2C_RechargeLimitGiftInfoCmd, C2L_RechargeLimitGiftInfoCmd> sStage49{
    49};                                                                              // Pending("RechargeController")
const AskedAtLogin<L2C_PowerReturnInfo, C2L_PowerReturnInfo> sStage50{50};            // Pending("RechargeController")

}  // namespace

}  // namespace VurHotfixRunTime
