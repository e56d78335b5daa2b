#include "features/events/welfare/WelfareWnd_Supply.h"

#include "features/remind/RemindController.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_Supply, WindowBase>();
static const TabPage sPage{
    "WelfareWnd_Supply", "WelfareWnd", 3, {.mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_3>}};

static RechargeController& Recharge() { return Game::Get<RechargeController>(); }

void WelfareWnd_Supply::AfterInit() { mEffects = AddComponent<WndPlayEffectComponent>(); }

void WelfareWnd_Supply::AfterShow() {
    Listen<RechargeWndEvent::PowerReturnInfoEvent>(&WelfareWnd_Supply::RefreshInfo);
    Listen<RechargeWndEvent::PowerReturnGetEvent>(&WelfareWnd_Supply::RefreshInfo);
    Recharge().C2L_PowerReturnInfo();
    RefreshInfo();
}

void WelfareWnd_Supply::RefreshInfo() {
    constexpr std::array kMeals{"Breakfast", "Lunch", "Dinner"};
    mEffects->ClearAllEffect();
    for (size_t meal = 0; meal < kMeals.size(); ++meal) ShowMeal(Find(kMeals[meal]), static_cast<int>(meal));
}

// Shows a meal under its lid, ready to eat, or as an empty plate.
void WelfareWnd_Supply::ShowMeal(engine::Node* place, int meal) {
    constexpr int kSteam = 47;
    const auto* row = PowerReturnBaseManager::instance().Get(meal);
    SetActive(place, row != nullptr);
    if (!row) return;
    const auto& states = Recharge().PowerReturnInfo();
    const EClaim state = meal < std::ssize(states) ? EClaim{states[static_cast<size_t>(meal)]} : EClaim::NotYet;
    SetText("Tili", engine::Format("+{0}", row->power.Num), place);
    SetText("Time", engine::Format("{0}:00 - {1}:00", row->time.StartTime, row->time.EndTime), place);
    SetActive("Lid", state == EClaim::NotYet, place);
    SetActive("Jiaozi", state == EClaim::Ready, place);
    SetActive("Eaten", state == EClaim::Taken, place);
    SetActive("Ready", state == EClaim::Ready, place);
    if (state == EClaim::Ready) mEffects->PlayEffect(kSteam, Find("Effect", place));
    RegisterEventClick(Find("Dish", place), [this, meal, state] {
        if (state == EClaim::Ready) mWait.Press([&] { Recharge().C2L_PowerReturnGet(meal); });
    });
}

}  // namespace VurHotfixRunTime
