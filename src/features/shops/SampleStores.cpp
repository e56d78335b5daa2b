// Sample data for the stores.
#include "clock/HeartBeatController.h"
#include "features/shops/Building_ShopWnd.h"
#include "features/shops/ConscriptShopWnd.h"
#include "features/shops/ShopWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Store.h"
#include "protocol/StoreCommands.h"
#include "startup/basics/Spans.h"
#include "tables/Codes.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

// Fills a store; its third goods are sold out.
void Stock(auto& store, int first, int count) {
    constexpr int64_t kThreeHours = 3 * kHour;
    store.GoodNextRefreshTime = HeartBeatController::MSecond() + kThreeHours;
    for (int place = 0; place < count; ++place) {
        auto& grid = store.Grid.emplace_back(std::make_shared<Msg::RandomStoreGrid>());
        grid->Index = first + place;
        grid->CanBuy = place != 2;
    }
}

const SampleData sGoods{[] {
    ReceiveCommand<L2C_RandomStoreInfoCommand>([](auto& store) {
        store.Id = 1;
        store.GridNum = 6;
        Stock(store, 0, 12);
    });
    ReceiveCommand<L2C_RandomExchangeStoreInfoCommand>([](auto& store) {
        store.Id = 1;
        Stock(store, 0, 6);
    });
    ReceiveCommand<L2C_FarmStoreInfoCommand>([](auto& store) { Stock(store, 1, 8); });
}};

WindowBase* OpenPage(int tab) { return OpenWindow("BuildingWnd", static_cast<int>(ClientBuildingType::Shop), tab); }

const SampleWindow<ShopWnd> sTrader{[] { return OpenPage(0); }};
const SampleWindow<Building_ShopWnd> sBuilding{[] { return OpenPage(0); }};
const SampleWindow<Building_MysteryShopWnd> sMystery{[] { return OpenPage(2); }};
const SampleWindow<Building_ArenaShopWnd> sArena{[] { return OpenPage(3); }};
const SampleWindow<Building_CompetitionShopWnd> sCompetition{[] { return OpenPage(4); }};
const SampleWindow<Building_GuildShopWnd> sGuild{[] { return OpenPage(5); }};
const SampleWindow<ConscriptShopWnd> sExchange{[] { return OpenPage(6); }};

}  // namespace

}  // namespace VurHotfixRunTime
