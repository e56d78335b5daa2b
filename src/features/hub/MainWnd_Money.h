#pragma once
#include "features/hub/MoneyTips.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

enum class Currency { Main = 0, Building = 1 };

// The bar of what the player owns: copper, ingots and stamina beside the hub, all currencies in the buildings.
class MainWnd_Money final : public WindowBase {
public:
    void InitData(Currency currency) { mCurrency = currency; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mTips.Clear(); }
    void ReSortOrder() override;
    void UpdateOneSecond(float time) override;

private:
    void Refresh();
    void ShowGoldTips(engine::Node* touched, const engine::PointerEvent& event);
    static std::string CopperText(int copper);

    engine::Node *mMain = nullptr, *mBuilding = nullptr;
    engine::Text* mTimeText = nullptr;
    Currency mCurrency = Currency::Main;
    std::string mTimerString;
    MoneyTips mTips;
};

}  // namespace VurHotfixRunTime
