// What is asked at login on behalf of features that have no controller yet. A feature that has one asks by itself
// (framework/AtLogin.h), which puts its line here out of force.
#include "framework/AtLogin.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/SignCommands.h"
#include "protocol/WorldBossCommands.h"

namespace VurHotfixRunTime {

namespace {

const AskedAtLogin<L2C_RspSignInfo, C2L_ReqSignInfo> sStage1{1};              // Pending("SignController")
const AskedAtLogin<L2C_RspArenaSelfInfo, C2L_ReqArenaSelfInfo> sStage19{19};  // Pending("ArenaUIController")
const AskedAtLogin<L2C_OnlineRewardInfoCommand, C2L_OnlineRewardInfoCommand> sStage20{
    20};                                                                            // Pending("OnlineRewardController")
const AskedAtLogin<L2C_SevenDayInfoCommand, C2L_SevenDayInfoCommand> sStage22{22};  // Pending("SevenDayController")
const AskedAtLogin<L2C_LevelRewardInfoCommand, C2L_LevelRewardInfoCommand> sStage23{
    23};  // Pending("LevelRewardController")
const AskedAtLogin<L2C_WbUIinfoCommand, C2L_WbUIinfoCommand> sStage45{45, 47.5};
const AskedAtLogin<L2C_PvpUIInfo, C2L_PvpUIInfo> sStage48{48};  // Pending("PVPUIController")

}  // namespace

}  // namespace VurHotfixRunTime
