// What is asked at login on behalf of features that have no controller yet. A feature that has one asks by itself
// (framework/commands/AtLogin.h), which puts its line here out of force.
#include "framework/commands/AtLogin.h"
#include "protocol/WorldBossCommands.h"

namespace VurHotfixRunTime {

namespace {

const AskedAtLogin<L2C_WbUIinfoCommand, C2L_WbUIinfoCommand> sStage45{45, 47.5};

}  // namespace

}  // namespace VurHotfixRunTime
