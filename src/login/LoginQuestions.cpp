// What is asked at login on behalf of features that have no controller yet. A feature that has one asks by itself
// (framework/AtLogin.h), which puts its line here out of force.
#include "framework/AtLogin.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/SignCommands.h"
#include "protocol/WishingWellCommands.h"
#include "protocol/WorldBossCommands.h"

namespace VurHotfixRunTime {

namespace {

const AskedAtLogin<L2C_RspSignInfo, C2L_ReqSignInfo> sStage1{1};              // Pending("SignController")
const AskedAtLogin<L2C_OnlineRewardInfoCommand, C2L_OnlineRewardInfoCommand> sStage20{
    20};                                                                            // Pending("OnlineRewardController")
const AskedAtLogin<L2C_SevenDayInfoCommand, C2L_SevenDayInfoCommand> sStage22{22};  // Pending("SevenDayController")
const AskedAtLogin<L2C_LevelRewardInfoCommand, C2L_LevelRewardInfoCommand> sStage23{
    23};                                                                            // Pending("LevelRewardController")
const AskedAtLogin<L2C_ActIntergralInfo, C2L_ActIntergralInfo> sStage33{33};        // Pending("ActIntergralController")
const AskedAtLogin<L2C_ActTreeInfo, C2L_ActTreeInfo> sStage37{37};                  // Pending("ActTreeController")
const AskedAtLogin<L2C_SeasonPassInfoCommand, C2L_SeasonPassInfoCommand> sStage38{38};  // Pending("SeasonController")
const AskedAtLogin<L2C_SevenDay2InfoCommand, C2L_SevenDay2InfoCommand> sStage41{41};  // Pending("SevenDay2Controller")
const AskedAtLogin<L2C_ActWishInfo, C2L_ActWishInfo> sStage43{43};                // Pending("WishingWellController")
const AskedAtLogin<L2C_ActStoreInfo, C2L_ActStoreInfo> sStage47{47};              // Pending("ActStoreController")
const AskedAtLogin<L2C_WbUIinfoCommand, C2L_WbUIinfoCommand> sStage45{45, 47.5};
const AskedAtLogin<L2C_SevenDay3InfoCommand, C2L_SevenDay3InfoCommand> sStage51{51};  // Pending("SevenDay3Controller")
const AskedAtLogin<L2C_ActLoginInfoCommand, C2L_ActLoginInfoCommand> sStage52{52};    // Pending("ActLoginController")
const AskedAtLogin<L2C_ActDropExchangeInfoCommand, C2L_ActDropExchangeInfoCommand> sStage53{
    53};  // Pending("BootyExchangeController")
const AskedAtLogin<L2C_ActScoreExchangeInfoCommand, C2L_ActScoreExchangeInfoCommand> sStage54{
    54};  // Pending("PointExchangeController")

}  // namespace

}  // namespace VurHotfixRunTime
