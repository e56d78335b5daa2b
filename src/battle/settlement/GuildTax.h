#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// Lets settlements ask how much of the loot went as a tax to the guild that holds the chapter. An empty guild name
// means that there was no tax.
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
