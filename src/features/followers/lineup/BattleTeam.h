#pragma once
#include "features/followers/lineup/Embattle.h"
#include "framework/events/EventListener.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Who fights beside the player, in the window of a mode that takes the battle's line-up: the shared template
// BattleTeam. A touch lets him change it.
//
//   AddComponent<BattleTeam>();                               // in AfterInit; it follows the window from there
class BattleTeam final : public WndComponentBase, public VurHotfixFramework::EventListener {
public:
    void Init();
    void AfterShow() override;
    void BeforeClose() override { StopListening(); }

private:
    void Refresh();
    std::vector<std::unique_ptr<Embattle>> mPlaces;
};

}  // namespace VurHotfixRunTime
