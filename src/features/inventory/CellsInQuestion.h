#pragma once
#include "features/equipment/PiecePlace.h"

namespace Msg {
enum class SysItemBagTag : int32_t;
}

namespace VurHotfixRunTime {

// Requests name a thing by the cell in which it lies. Once one was asked for that takes it from there, something else
// may lie there when the next one is heard. So none names that cell before the server has answered; who presses again
// after a while reads that the answer is on its way.
//
//   if (!CellsInQuestion::MayName({piece})) return;              // before a request that leaves it there
//   if (!CellsInQuestion::Take({{BagTag::Box, index}})) return;  // before one that doesn't
namespace CellsInQuestion {

using Cells = std::vector<PiecePlace>;

// The packs of gems and of treasure maps count as bags: their things are named by numbers, too.
constexpr Msg::BagTag AsBag(Msg::SysItemBagTag pack) {
    return static_cast<Msg::BagTag>(static_cast<int>(kWornByFollower) - 1 - static_cast<int>(pack));
}
inline PiecePlace CellOf(Msg::SysItemBagTag pack, int64_t number) { return {AsBag(pack), static_cast<int>(number)}; }

bool MayName(const Cells& cells);
// The request that goes out next takes what lies there. False: an earlier one may have done so.
bool Take(const Cells& cells);
// The same for one that may move everything in these bags. Where all was in order a server need not answer.
bool Rearrange(const std::vector<Msg::BagTag>& bags);

}  // namespace CellsInQuestion

}  // namespace VurHotfixRunTime
