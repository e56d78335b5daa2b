#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// Lets settlements ask the guild war how much of the loot the chapter's holders took as a tax. Without a guild's name,
// nobody took any.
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
