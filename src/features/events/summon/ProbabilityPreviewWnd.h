#pragma once
#include "features/events/summon/LuckyDrawController.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// Lists what can be drawn, and how likely each prize is.
class ProbabilityPreviewWnd final : public WindowBase {
public:
    ProbabilityPreviewWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int tab) { m_CurrentType = tab; }  // the tab that is open in SummonWnd

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mBoxes.Clear(); }

private:
    void RefreshList(int tab);
    void ShowChance(engine::Node* cell, const LuckyDrawController::Chance& chance);

    int m_CurrentType = 0;
    std::unique_ptr<TagTool> m_Tab;
    Rows m_PrizeView;
    RowItems mBoxes;
};

}  // namespace VurHotfixRunTime
