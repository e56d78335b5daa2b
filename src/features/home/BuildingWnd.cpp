#include "features/home/BuildingWnd.h"

#include "engine/RectTransform.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingLevelWnd.h"
#include "features/home/BuildingWndEvent.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BuildingWnd, WindowBase>();

void BuildingWnd::InitData(int building, int childTab) {
    TabWindowBase::InitData(GetRealOpenTab(building));
    mChildTab = childTab;
}

void BuildingWnd::AfterInit() {
    SetTabRoot(Find("Content", Find("TabView")), [this](int tab, WindowBase* page) {
        RefreshUI(tab);
        const int childTab = std::exchange(mChildTab, -1);  // used only once: later pages open at their first tab
        if (childTab >= 0 && Registry::Find(typeid(*page))) GiveValues(*page, {ToValue(childTab)});
    });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Level", [this] { OnShowBuildingWnd(); });
}

void BuildingWnd::InitSubWindow() { AddPages(Find("Info")); }

void BuildingWnd::AfterShow() {
    Listen<BuildingWndEvent::BuildingLvUp>(&BuildingWnd::OnLevelUp);
    mChat = OpenWindow("MainWnd_Chat", 1);
    mMoney = OpenWindow("MainWnd_Money", 1);
    TabWindowBase::AfterShow();
    RefreshTabView();
}

void BuildingWnd::BeforeClose() {
    for (WindowBase* panel : {mChat, mMoney})
        if (panel) Game::WindowsMgr().Close(panel);
}

int BuildingWnd::GetRealOpenTab(int building) {
    constexpr int kInfinite = 9, kCemetery = 10;  // tabs whose numbers differ from ClientBuildingType
    switch (static_cast<ClientBuildingType>(building)) {
        case ClientBuildingType::Infinite: return kInfinite;
        case ClientBuildingType::Cemetery: return kCemetery;
        default: return std::max(building, 0);
    }
}

// Shows the building's name, and the level of the two buildings that have one.
void BuildingWnd::RefreshUI(int tab) {
    constexpr int kLevel = 233;
    const auto building = static_cast<ClientBuildingType>(tab);
    const auto* name = Find<engine::Text>("Text", Find("Content", Find("TabView"))->Child(tab));
    SetText("TitleText", name ? name->Value() : "");
    const bool hasLevel = building == ClientBuildingType::Jiulou || building == ClientBuildingType::Skill;
    const auto* info = hasLevel ? Game::Get<BuildingController>().GetBuildingInfo(building) : nullptr;
    SetText("LevelText", info ? CommonHelper::Format(kLevel, info->Level) : "");
    SetActive("Button_Level", info && !info->LevelCost.Empty());
}

void BuildingWnd::OnShowBuildingWnd() {
    const auto building = static_cast<ClientBuildingType>(CurrentTabIndex());
    if (const auto* info = Game::Get<BuildingController>().GetBuildingInfo(building))
        Game::WindowsMgr().ShowWindow<BuildingLevelWnd>(static_cast<int>(info->Type));
}

// Shows the open page again after a building's level rose: prices and limits have changed.
void BuildingWnd::OnLevelUp() {
    RefreshUI(CurrentTabIndex());
    if (WindowBase* page = CurrentChildWnd()) page->Show();
}

// Brings the open tab into view.
void BuildingWnd::RefreshTabView() {
    engine::Node* strip = Find("Content", Find("TabView"));
    const int index = CurrentTabIndex();
    if (!strip || index < 0 || index >= static_cast<int>(strip->ChildCount())) return;
    const engine::RectTransform& tab = *strip->Child(static_cast<size_t>(index))->Rect();
    const float below = tab.Size().y / 2 - tab.AnchoredPosition().y - Find("TabView")->Rect()->Size().y;
    strip->Rect()->SetAnchoredPosition({0, std::max(below, 0.f)});
}

}  // namespace VurHotfixRunTime
