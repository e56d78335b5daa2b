#pragma once
#include "features/character/TransferController.h"
#include "ui/framework/TabWindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// The cemetery of past lives, a page of the buildings' window with pages of its own.
class CemeteryWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_CemeteryWnd"; }

protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
};

// Lists the character's earlier lives, and the equipment that they left, which the player can take back.
class CemeteryWnd_LifeStory final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshEquipTab();
    void RefreshPage(int page);
    void OnRefreshEquipEvent();
    void Take(bool all);

    Rows mRecords, mTabs;
    ItemList mBag;
    WaitButton mWait;
    int mCurPageIndex = 1;  // the first page is 1
};

}  // namespace VurHotfixRunTime
