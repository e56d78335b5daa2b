#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/widgets/TagTool.h"

namespace VurHotfixRunTime {

class PVEGameBuilder;

// What stands around a dungeon run, in and out of fights. Its pages follow the run and the fight by themselves; one
// stands to the right, the map on the way and the pack in a fight.
class FightMainBaseWnd final : public WindowBase {
public:
    enum class ERTabType { Map, Bag };
    FightMainBaseWnd() { SetWindowType(EWindowType::Main); }
    void InitData(const PVEGameBuilder* builder) { mPVEGameBuilder = builder; }

    void ShowTab(ERTabType tab);
    // Lifts the button of the chat over what covers the screen: so many orders above this window.
    void setCanvas(int order);
    void ShowMovingTips(bool show) { SetActive("MovingTips", show); }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override { mPVEGameBuilder = nullptr; }

private:
    void OnFightingStart();
    void OnFightingFinish();
    const PVEGameBuilder* mPVEGameBuilder = nullptr;
    std::optional<TagTool> mTabs;
};

}  // namespace VurHotfixRunTime
