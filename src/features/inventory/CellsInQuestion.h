#pragma once
#include "features/equipment/PiecePlace.h"

namespace VurHotfixRunTime {

// Requests name a thing by the cell in which it lies. What one of them takes from there leaves its cell in question
// until the server has answered: something else may lie there by then, and the next request would mean that. So none
// names the cell before; who presses again after a while reads that the answer is on its way.
//
//   if (!CellsInQuestion::MayName({piece})) return;                    // before a request that leaves it there
//   if (!CellsInQuestion::Take({{BagTag::Box, index}})) return;        // before one that doesn't
namespace CellsInQuestion {

using Cells = std::vector<PiecePlace>;

bool MayName(const Cells& cells);
// The request that goes out next takes what lies there. False: an earlier one may have done so.
bool Take(const Cells& cells);
// ... or leaves no thing of these bags where it was. Where all was in order, a server need not say so.
bool Rearrange(const std::vector<Msg::BagTag>& bags);

}  // namespace CellsInQuestion

}  // namespace VurHotfixRunTime
