/*
 * Keeps one list of command tables, which each registration extends; it holds only spans, so the
 * tables must outlive it.
 */
#include "framework/Command.h"

namespace VurHotfixRunTime {

namespace {
// As a local static, the list exists before the first registration, whichever file's static
// objects come first.
std::vector<std::span<const CommandInfo>>& Tables() {
    static std::vector<std::span<const CommandInfo>> tables;
    return tables;
}
}  // namespace

CommandRegistration::CommandRegistration(std::span<const CommandInfo> commands) { Tables().push_back(commands); }

const std::vector<std::span<const CommandInfo>>& CommandRegistration::All() { return Tables(); }

}  // namespace VurHotfixRunTime
