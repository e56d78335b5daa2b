#pragma once
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/TagTool.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/tips/CardFigure.h"

struct LuckyDrawBase;

namespace VurHotfixRunTime {

// The window where followers, pets and treasures are drawn: each pool with its best prizes, prices and guaranteed wins.
class SummonWnd final : public WindowExtendCreateUnit {
public:
    void InitData(int tab);  // an unknown tab opens the first one

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void ShowPool(int tab);
    void ShowStage(const ::LuckyDrawBase& row);
    void ShowPrices();
    void OnDraw(bool isTen);
    const ::LuckyDrawBase* Row() const;  // the table row of the pool shown

    static constexpr int kNone = -1;
    int m_TabIndex = kNone;  // the tab that the player or the opening code chose
    int m_CurrentIndex = 0;  // the tab shown
    std::optional<bool> mIsFestival;
    const ::LuckyDrawBase* mStage = nullptr;  // the pool whose prizes are shown
    std::unique_ptr<TagTool> m_Tab;
    ItemBoxes mPrizes;
    CostLine mOne, mTen;
    CardFigure mFigure;
};

}  // namespace VurHotfixRunTime
