#pragma once
#include "features/followers/lineup/Embattle.h"
#include "framework/events/EventListener.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the line-up for battles in the window of a mode that uses it. The window's template includes the shared
// template BattleTeam. A touch lets the player change the line-up.
//
//   AddComponent<BattleTeam>();                               // in AfterInit; the window then calls the component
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
