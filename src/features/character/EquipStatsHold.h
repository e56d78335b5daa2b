#pragma once
#include "framework/Game.h"

namespace VurHotfixRunTime {

namespace FightMainEvents {
// Allows or forbids to show a changed fight value. Every event with false must be followed by one with true.
struct ChangeEquipStatsCanShowEvent {
    bool CanShow;
};
}  // namespace FightMainEvents

// Holds back the news of a changed fight value while the object lives: until an effect is over, for example.
class EquipStatsHold {
public:
    EquipStatsHold() { Tell(false); }
    EquipStatsHold(const EquipStatsHold&) = delete;
    ~EquipStatsHold() { Tell(true); }

private:
    static void Tell(bool canShow) { Game::EventMgr().FireNow(FightMainEvents::ChangeEquipStatsCanShowEvent{canShow}); }
};

}  // namespace VurHotfixRunTime
