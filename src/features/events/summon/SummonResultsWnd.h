#pragma once
#include "engine/Task.h"
#include "ui/shared/CostLine.h"
#include "ui/shared/ItemBox.h"
#include "ui/shared/WaitButton.h"
#include "ui/widgets/WindowExtendCreateUnit.h"

struct LuckyDrawBase;

namespace Msg {
struct L2C_LuckyDraw;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// What a draw has brought: first those who come in person, then the covered prizes one by one, then what some of them
// turn into. The player can leave or draw again when all of it was seen.
class SummonResultsWnd final : public WindowExtendCreateUnit {
public:
    SummonResultsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const std::shared_ptr<const Msg::L2C_LuckyDraw>& draw) { m_LuckyDraw = draw; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    engine::Task<> Reveal();
    engine::Task<> ShowFigures();
    engine::Task<> Uncover(int cell);
    engine::Task<> Replace(int cell, std::shared_ptr<Msg::ItemData> prize);
    std::vector<const ::ItemBase*> Newcomers() const;
    void ShowCells();
    void ShowCosts();
    void Play(int effect, int cell);
    bool IsRare(int itemId) const;
    void OnAgain();
    void Again();

    std::shared_ptr<const Msg::L2C_LuckyDraw> m_LuckyDraw;
    const ::LuckyDrawBase* m_LuckyDrawBase = nullptr;
    ItemBoxes m_Summons;
    CostLine mCost;
    WaitButton mWait;
    const WindowModel* mFigure = nullptr;
    bool mIsTouched = false;  // the figure has been seen
    WndPlayEffectComponent* m_WndPlayEffect = nullptr;
    engine::TaskScope mSteps;
};

}  // namespace VurHotfixRunTime
