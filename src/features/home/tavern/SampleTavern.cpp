// Fills the tavern's windows with sample data, to look at without a server.
#include "features/home/tavern/CookWnd_ChildCookInfo.h"
#include "features/home/tavern/CookWnd_ChildEatInfo.h"
#include "features/home/tavern/RestWnd.h"
#include "features/home/tavern/RestaurantWnd_Cook.h"
#include "features/home/tavern/TavernWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BuildCommands.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sTavern{[] {
    ReceiveCommand<L2C_RspBuildInfoCommand>([](auto& reply) {
        reply.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
        reply.RestaurantInfo->Counts = {2, 0, 1};
        reply.RestaurantInfo->EatTimes = {1, 0, 0};
        reply.RestaurantInfo->Ids = {1, 2, 3, 10};
    });
}};

template <int Tab>
WindowBase* Page() {
    constexpr int kTavern = 1;
    return OpenWindow("BuildingWnd", kTavern, Tab);
}
const SampleWindow<TavernWnd> sWindow{Page<0>};
const SampleWindow<RestWnd> sRest{Page<0>};
const SampleWindow<RestaurantWnd_Cook> sCook{Page<1>};
const SampleWindow<CookWnd_ChildCookInfo> sHearth{Page<1>};
const SampleWindow<CookWnd_ChildEatInfo> sEat{Page<2>};

}  // namespace

}  // namespace VurHotfixRunTime
