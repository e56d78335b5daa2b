#include "features/shops/Building_ShopWnd.h"

#include "features/arena/arena/ArenaUIController.h"
#include "features/guide/FunctionController.h"
#include "features/guild/hall/GuildController.h"
#include "features/remind/RemindController.h"
#include "protocol/ArenaUI.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sBuilding = Describe<Building_ShopWnd, WindowBase>();
const auto sMystery = Describe<Building_MysteryShopWnd, WindowBase>();
const auto sArena = Describe<Building_ArenaShopWnd, WindowBase>();
const auto sCompetition = Describe<Building_CompetitionShopWnd, WindowBase>();
const auto sGuild = Describe<Building_GuildShopWnd, WindowBase>();

enum Tab { Trader, Mystery = 2, Arena, Competition, Guild, Exchange };

const TabPage sPage{"Building_ShopWnd",
                    "BuildingWnd",
                    static_cast<int>(ClientBuildingType::Shop),
                    {.isShown = IsFunctionOpen<ClientBuildingType::Shop>}};
const TabPage sTraderPage{"ShopWnd",
                          "Building_ShopWnd",
                          Trader,
                          {.isShown = IsFunctionOpen<ClientBuildingType::Shop, 1>,
                           .mark = MarkTab<Build_Bubble::Shop, Build_Child::Subset_0>}};
const TabPage sMysteryPage{"Building_MysteryShopWnd", "Building_ShopWnd", Mystery};
const TabPage sArenaPage{
    "Building_ArenaShopWnd", "Building_ShopWnd", Arena, {.isShown = IsFunctionOpen<ClientBuildingType::Team>}};
const TabPage sCompetitionPage{"Building_CompetitionShopWnd",
                               "Building_ShopWnd",
                               Competition,
                               {.isShown = IsFunctionOpen<ClientBuildingType::Welfare>}};
const TabPage sGuildPage{"Building_GuildShopWnd", "Building_ShopWnd", Guild, {.isShown = [] {
                             return Game::Get<GuildController>().IsJoinGuild();
                         }}};
const TabPage sExchangePage{"ConscriptShopWnd",
                            "Building_ShopWnd",
                            Exchange,
                            {.isShown = IsFunctionOpen<ClientBuildingType::Shop, 7>,
                             .mark = MarkTab<Build_Bubble::Shop, Build_Child::Subset_6>}};

}  // namespace

int Building_ArenaShopWnd::UnlockedCount() const { return Game::Get<ArenaUIController>().Info().ShopNum; }

void Building_ShopWnd::AfterShow() { TabWindowBase::AfterShow(); }

}  // namespace VurHotfixRunTime
