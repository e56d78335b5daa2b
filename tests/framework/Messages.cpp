/*
 * Describes the test commands with their names, message type and direction, and registers them
 * while the program's statics are initialised, before a test looks them up.
 */
#include "Messages.h"

namespace VurHotfixRunTime {

namespace {

const CommandInfo kCommands[] = {
    DescribeCommand<C2L_WriteNote>("C2L_WriteNote", "L2C_SystemMessage", CommandDirection::Request),
    DescribeCommand<L2C_WriteNote>("L2C_WriteNote", "L2C_SystemMessage", CommandDirection::Response),
    DescribeCommand<L2C_NoteBattle>("L2C_NoteBattle", "L2C_SystemMessage", CommandDirection::Response),
};
const CommandRegistration sRegistration(kCommands);

}  // namespace

}  // namespace VurHotfixRunTime
