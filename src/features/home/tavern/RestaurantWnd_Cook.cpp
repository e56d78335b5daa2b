#include "features/home/tavern/RestaurantWnd_Cook.h"

#include "features/guide/FunctionController.h"
#include "features/home/tavern/CookWnd_ChildCookInfo.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/remind/RemindController.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RestaurantWnd_Cook, WindowBase>();
const TabPage sPage{"RestaurantWnd_Cook",
                    "TavernWnd",
                    1,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Jiulou, 2>,
                     .mark = MarkTab<Build_Bubble::Tavern, Build_Child::Subset_1>}};

TavernController& Tavern() { return Game::Get<TavernController>(); }

}  // namespace

void RestaurantWnd_Cook::AfterInit() {
    RegisterEventClick("GetClick", [] {
        if (Tavern().IsFoodReady()) Tavern().ReqGetFreeFood();
    });
}

void RestaurantWnd_Cook::InitSubWindow() { CreateChildWindow<CookWnd_ChildCookInfo>(Find("Info")); }

void RestaurantWnd_Cook::AfterShow() {
    Listen<TavernWndEvent::FreeFoodEvent>(&RestaurantWnd_Cook::FoodAwardUI);
    Listen<TavernWndEvent::TavernInfoEvent>(&RestaurantWnd_Cook::FoodAwardUI);
    GetChildWindow<CookWnd_ChildCookInfo>()->Show();
    FoodAwardUI();
}

void RestaurantWnd_Cook::FoodAwardUI() {
    constexpr int kReady = 47;
    const bool isReady = Tavern().IsFoodReady();
    const int64_t next = Tavern().FoodTime();
    SetActive("TextMessage", isReady || next > 0);
    auto* message = Find<engine::Text>("TextMessage");
    StopCountDown(message);
    if (isReady)
        message->SetText(CommonHelper::GetTranslate(kReady));
    else if (next > 0)
        CountDownTo(message, next, [this] { FoodAwardUI(); });
    SetActive("RewardIcon", isReady);
    SetActive("RewardIcon-Active", !isReady);
}

}  // namespace VurHotfixRunTime
