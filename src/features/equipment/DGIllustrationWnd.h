#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemList.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

struct DarkGoldenEquipBase;

namespace VurHotfixRunTime {

// The book of dark-golden equipment: which fragments the player collects, what they make, and where they come from.
class DGIllustrationWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void TabIndex(int part);
    void RefreshDarkGoldenInfo();
    void ShowEquip(const DarkGoldenEquipBase& row);
    void Alert();
    void OnItemSysCountUpdate();
    void SellBtn();

    std::optional<TagTool> mTags;
    ItemList mDGitemView;
    Rows mBaseAttriList;
    CostLine mPieces;
    int DGID = 0;  // the chosen fragment
};

}  // namespace VurHotfixRunTime
