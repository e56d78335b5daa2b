#include "features/arena/arena/ArenaWnd.h"

#include "features/arena/arena/ArenaRank.h"
#include "features/arena/arena/ArenaRankRewardWnd.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/guide/GuideController.h"
#include "protocol/ArenaUI.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ArenaWnd, WindowBase>();
const HubButton sButton{{.name = "Button_Arena",
                         .press = [] { OpenWindow("ArenaWnd"); },
                         .unlock = {{ClientBuildingType::Arena}},
                         .reminder = Build_Bubble::Arena}};
const auto sShop = Describe<ArenaShopWnd, WindowBase>();

enum Tab { Pk, Shop, Rank };
const TabPage sPkPage{"ArenaPkWnd", "ArenaWnd", Pk};
const TabPage sShopPage{"ArenaShopWnd", "ArenaWnd", Shop};
const TabPage sRankPage{"ArenaRank", "ArenaWnd", Rank};

}  // namespace

void ArenaWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] {
        Close();
        Game::WindowsMgr().CloseWindow<ArenaRankRewardWnd>();
    });
}

void ArenaWnd::AfterShow() {
    ShowPageSoon([] { Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Arena); });
}

int ArenaShopWnd::UnlockedCount() const { return Game::Get<ArenaUIController>().Info().ShopNum; }

}  // namespace VurHotfixRunTime
