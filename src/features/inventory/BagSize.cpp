/*
 * Works out the main bag's size, free room for growth and price of new cells from BagController's
 * bag and a table with one row per cell.
 */
#include "features/inventory/BagSize.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "protocol/Bag.h"
#include "tables/catalogue/Items.h"

namespace VurHotfixRunTime::BagSize {

namespace {

const auto& Rows() { return BackpackExpandBaseManager::instance().Rows(); }  // one row for each cell, the dearest last
BagController::BagPtr Box() { return Game::Get<BagController>().GetBag(Msg::BagTag::Box); }

}  // namespace

int Now() { return Box() ? Box()->CurSize : 0; }
int Used() { return Box() ? static_cast<int>(Box()->Info.size()) : 0; }
int Room() { return Rows().empty() ? 0 : std::max(Rows().back().id - Now(), 0); }
int Currency() { return Rows().empty() ? 0 : Rows().front().price.ItemID; }

int64_t Price(int cells) {
    const int from = Now();
    int64_t price = 0;
    // With 40 cells, Price(2) adds the rows with ids 41 and 42. Cells beyond the last row add
    // nothing.
    for (const auto& row : Rows())
        if (row.id > from && row.id <= from + cells) price += row.price.CostNum;
    return price;
}

}  // namespace VurHotfixRunTime::BagSize
