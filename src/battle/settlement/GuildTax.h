#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// Settlements ask the guild war what the guild that holds the chapter took of the
// loot; without a guild's name it took nothing.
namespace Features {
struct GuildTax {
    std::string guildName;
    int tax = 0;
};
inline Provided<GuildTax()> GetGuildWarTax = OrPending("GuildWarController::mTax");
inline Provided<void()> ClearGuildWarTax = OrPending("GuildWarController::ClearGuildWarTax");
}  // namespace Features
struct GuildWarTaxEvent {};  // fired by the guild war when the tax has changed

}  // namespace VurHotfixRunTime
