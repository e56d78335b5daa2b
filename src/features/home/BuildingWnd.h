#pragma once
#include "tables/Codes.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The town's buildings, a page each, which their features add (ui/framework/TabPage.h). A page whose InitData takes a
// number is told which of its own tabs was asked for.
class BuildingWnd final : public TabWindowBase {
public:
    // A ClientBuildingType, and a tab of the building's page; -1 for the first.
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
    WindowBase *mChat = nullptr, *mMoney = nullptr;  // beside its pages
};

}  // namespace VurHotfixRunTime
