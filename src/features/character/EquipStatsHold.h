#pragma once
#include "framework/Game.h"

namespace VurHotfixRunTime {

namespace FightMainEvents {
// Whether a change of the fight value may be shown; holds add up.
struct ChangeEquipStatsCanShowEvent {
    bool CanShow;
};
}  // namespace FightMainEvents

// Holds the news of another fight value back while it lives: until the effect that explains it is over, say.
class EquipStatsHold {
public:
    EquipStatsHold() { Tell(false); }
    EquipStatsHold(const EquipStatsHold&) = delete;
    ~EquipStatsHold() { Tell(true); }

private:
    static void Tell(bool canShow) { Game::EventMgr().FireNow(FightMainEvents::ChangeEquipStatsCanShowEvent{canShow}); }
};

}  // namespace VurHotfixRunTime
