#include "features/events/welfare/WelfareWnd.h"

#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Welfare",
                                .press = [] { OpenWindow("WelfareWnd"); },
                                .unlock = {{ClientBuildingType::Welfare}},
                                .reminder = Build_Bubble::Welfare}};

void WelfareWnd::AfterInit() {
    SetTabRoot(Find("Tab", Find("TabView")));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void WelfareWnd::InitSubWindow() { AddPages(Find("Info")); }

// Scrolls the list of tabs to its top if the chosen tab is in sight there.
void WelfareWnd::AfterShow() {
    constexpr int kInSight = 7;
    TabWindowBase::AfterShow();
    if (CurrentTabIndex() < kInSight) Find<engine::ScrollView>("TabView")->ScrollToTop();
}

void WelfareWnd::UpdateOneSecond(float) {
    CheckTabShow();
    if (!IsTabOpen(CurrentTabIndex())) TabIndex(TabFor(0));
}

// Returns the wanted tab if its button is shown, else another shown tab: one of the first three if possible.
int WelfareWnd::TabFor(int wanted) {
    constexpr int kUnlocked = 3, kTabs = 11;
    std::vector<int> order{wanted, (wanted + 1) % kUnlocked, (wanted + 2) % kUnlocked};
    for (int tab = 0; tab < kTabs; ++tab) order.push_back(tab);
    const auto tab = std::ranges::find_if(order, [this](int index) { return IsTabOpen(index); });
    return tab != order.end() ? *tab : -1;
}

}  // namespace VurHotfixRunTime
