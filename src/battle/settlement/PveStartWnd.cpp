/*
 * Shows the aim of the run under a dark mask that clears while mTimeLeft runs down. AfterShow
 * restarts the time at each opening, and Update closes the window once it is used up.
 */
#include "battle/settlement/PveStartWnd.h"

#include "battle/run/PveBattleController.h"
#include "battle/run/RunAim.h"
#include "engine/Tween.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PveStartWnd, WindowBase>();

void PveStartWnd::AfterShow() {
    constexpr engine::Color kDark{0, 0, 0, 185 / 255.0f};
    mTimeLeft = 2;
    auto* mask = Find<engine::Image>("bgmask");
    mask->color = kDark;
    // Takes its length from mTimeLeft, which therefore has to be set first.
    engine::ColorTo(mask->node(), {0, 0, 0, 0}, mTimeLeft).SetRealTime();
    InitTask();
}

void PveStartWnd::InitTask() {
    const auto* battle = BattleBaseManager::instance().Find(Game::Get<PveBattleController>().BattleID());
    // Without a battle the template's texts stay, but the window still closes in time.
    if (!battle) return;
    const auto aim = RunAim::Now();
    SetText("MissionText", aim ? aim->text : battle->missionDesc);
    const auto& marks = Find("MissionType")->Children();
    // The order of the child nodes must follow the mission types: type 2 shows the third child and
    // hides the others.
    for (size_t type = 0; type < marks.size(); ++type)
        marks[type]->SetActive(static_cast<int>(type) == battle->mission.Type);
}

void PveStartWnd::Update(float deltaTime) {
    mTimeLeft -= deltaTime;
    if (mTimeLeft <= 0) Close();
}

}  // namespace VurHotfixRunTime
