#pragma once
#include "tables/Codes.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// Shows the town's buildings, one page each. Features add the pages (ui/framework/TabPage.h). A page with tabs of its
// own takes the wanted tab in its InitData.
class BuildingWnd final : public TabWindowBase {
public:
    // Takes a ClientBuildingType, and a tab of that building's page; -1: the first tab.
    void InitData(int building, int childTab);

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static int GetRealOpenTab(int building);
    void RefreshUI(int tab);
    void OnShowBuildingWnd();
    void OnLevelUp();
    void RefreshTabView();

    int mChildTab = -1;
    WindowBase *mChat = nullptr, *mMoney = nullptr;  // panels beside the pages
};

}  // namespace VurHotfixRunTime
