#pragma once
#include "features/dungeons/DeclaredWar.h"

namespace VurHotfixRunTime {

struct GuildWarInfoEvent {};        // the own guild's: coffers, chapter, bid, tax rate
struct DeclareWarListInfoEvent {};  // who fights whom today
struct GuildWarDeclarePriceListEvent {
    int chapter;  // the bids for it
};
struct GuildWarActionListEvent {};  // the fights of the last wars
struct GuildWarAllocationEvent {};  // the coffers were handed out

}  // namespace VurHotfixRunTime
