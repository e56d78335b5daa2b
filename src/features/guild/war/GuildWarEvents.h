#pragma once
#include "features/dungeons/DeclaredWar.h"

namespace VurHotfixRunTime {

struct GuildWarInfoEvent {};        // the own guild's money, chapter, bid or tax rate has changed
struct DeclareWarListInfoEvent {};  // today's pairs of guilds are known
struct GuildWarDeclarePriceListEvent {
    int chapter;  // the bids for this chapter are known
};
struct GuildWarActionListEvent {};  // the fights of one of the last wars are known
struct GuildWarAllocationEvent {};  // the guild's money was handed out

}  // namespace VurHotfixRunTime
