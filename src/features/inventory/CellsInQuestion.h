#pragma once
#include "features/equipment/PiecePlace.h"

namespace Msg {
enum class SysItemBagTag : int32_t;
}

namespace VurHotfixRunTime {

// Requests name an item by the cell in which it lies. After a request that takes the item away, something else may lie
// in that cell. So no other request names the cell before the server has answered; a player who presses again, except
// by a double tap, reads that the answer is on its way.
//
//   if (!CellsInQuestion::CheckFree({piece})) return;              // before a request that takes nothing away
//   if (!CellsInQuestion::Reserve({{BagTag::Box, index}})) return;  // before a request that takes the item away
namespace CellsInQuestion {

using Cells = std::vector<PiecePlace>;

// The packs of gems and treasures count as bags here: their items are also named by numbers.
constexpr Msg::BagTag AsBag(Msg::SysItemBagTag pack) {
    return static_cast<Msg::BagTag>(static_cast<int>(kWornByFollower) - 1 - static_cast<int>(pack));
}
inline PiecePlace CellOf(Msg::SysItemBagTag pack, int64_t number) { return {AsBag(pack), static_cast<int>(number)}; }

bool CheckFree(const Cells& cells);
// Reserves the cells, whose content the next request takes or changes. Returns false if an earlier request may have
// taken it.
bool Reserve(const Cells& cells);
// Reserves these bags for a request that may move everything in them. A server need not answer if nothing moves.
bool ReserveBags(const std::vector<Msg::BagTag>& bags);

}  // namespace CellsInQuestion

}  // namespace VurHotfixRunTime
