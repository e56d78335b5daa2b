#include "features/tasks/TipsTaskWnd.h"

#include "engine/Tween.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsTaskWnd, WindowBase>();
static const SampleWindow<TipsTaskWnd> sSample{TipsTaskWnd::Lines{"清剿纸人:2/5"}, TipsTaskWnd::Lines{"纸人巷(1/1)"}};

void TipsTaskWnd::InitData(const Lines& fightTips, const Lines& ownTips) {
    Add(mFight_Task, fightTips);
    Add(mIndividual_Task, ownTips);
}

void TipsTaskWnd::AfterInit() {
    mFight_Task.root = Find("Fight_Task");
    mIndividual_Task.root = Find("Individual_Task");
}

void TipsTaskWnd::AfterShow() {
    for (Place* place : {&mFight_Task, &mIndividual_Task})
        if (!place->isShowing) ShowNext(*place);
}

void TipsTaskWnd::BeforeClose() {
    for (Place* place : {&mFight_Task, &mIndividual_Task}) {
        engine::KillTweens(place->root);
        place->waiting.clear();
        place->isShowing = false;
    }
}

void TipsTaskWnd::Add(Place& place, const Lines& lines) {
    place.waiting.insert(place.waiting.end(), lines.begin(), lines.end());
}

void TipsTaskWnd::ShowNext(Place& place) {
    place.isShowing = !place.waiting.empty();
    SetActive(place.root, place.isShowing);
    if (!place.isShowing) return;
    SetText("Text_Tips", place.waiting.front(), place.root);
    place.waiting.pop_front();
    engine::ScaleTo(place.root, {1, 1, 1}, place.seconds).OnComplete([this, &place] { ShowNext(place); });
}

}  // namespace VurHotfixRunTime
