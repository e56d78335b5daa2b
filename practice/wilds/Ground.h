#pragma once
#include "protocol/SearchMap.h"

struct AreaBase;

namespace practice {

// The wilds: blocks in rows, numbered from the lower left. From left to right lie the areas, rows of AreaBase.
constexpr int kColumns = 12, kRows = 9;
using Blocks = std::vector<std::shared_ptr<Msg::Block>>;

Blocks MakeWilds();
const AreaBase& AreaOf(const Msg::Block& block);
// Says whether a monster on this block has to be fought.
bool IsGuarded(const Msg::Block& block);

// Returns the blocks on the way to the block `to`, up to the first monster in the way; empty: there is no way.
std::vector<int> WayTo(const Blocks& blocks, int from, int to);

}  // namespace practice
