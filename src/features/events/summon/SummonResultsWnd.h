#pragma once
#include "engine/Task.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/tips/CardFigure.h"

struct LuckyDrawBase;

namespace engine {
class Animator;
}

namespace Msg {
struct L2C_LuckyDraw;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// Shows what a draw has brought: first the figures of new followers and pets, then the covered prizes one by one, then
// what some prizes turn into. After that the player can leave or draw again; before another draw, an animation gathers
// the prizes in one place.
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
    engine::Task<> Uncover(int cell, float after);
    engine::Task<> Replace(int cell, std::shared_ptr<Msg::ItemData> prize, float after);
    std::vector<const ::ItemBase*> Newcomers() const;
    void ShowCells();
    void ShowCosts();
    void Play(int effect, int cell, const char* place = "Effects");
    bool IsRare(int itemId) const;
    void OnAgain();
    engine::Task<> Again();
    void SpreadPrizes();

    std::shared_ptr<const Msg::L2C_LuckyDraw> m_LuckyDraw;
    const ::LuckyDrawBase* m_LuckyDrawBase = nullptr;
    ItemBoxes m_Summons;
    CostLine mCost;
    CardFigure mFigure;
    bool mIsTouched = false;  // the player has touched the figure to go on
    WndPlayEffectComponent* m_WndPlayEffect = nullptr;
    engine::Animator* m_SummonAnim = nullptr;
    engine::TaskScope mSteps;
};

}  // namespace VurHotfixRunTime
