#include "features/guide/GuideInstanceWnd.h"

#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "features/guide/GuideController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideInstanceWnd, WindowBase>();

void GuideInstanceWnd::AfterInit() {
    mStepList.clear();
    while (engine::Node* step = TryFind(engine::Format("Step{0}", static_cast<int>(mStepList.size())))) {
        RegisterEventClick(TryFind("Image_Touch", step), [this, index = mStepList.size()] { OnTouch(index); });
        mStepList.push_back(step);
    }
}

void GuideInstanceWnd::AfterShow() {
    for (engine::Node* step : mStepList) step->SetActive(step == mStepList.front());
}

void GuideInstanceWnd::OnTouch(size_t step) {
    constexpr EDirection kWays[] = {EDirection::Right, EDirection::Left};
    if (step < std::size(kWays)) Game::EventMgr().FireNow(PVEGameCtrlEvents::TouchSceneEvent{{}, kWays[step]});
    mStepList[step]->SetActive(false);
    if (step + 1 < mStepList.size()) return mStepList[step + 1]->SetActive(true);
    Close();
    Game::Get<GuideController>().TryStartNextGuide();
}

}  // namespace VurHotfixRunTime
