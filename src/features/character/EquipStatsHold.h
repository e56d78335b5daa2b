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
    EquipStatsHold() { SetCanShow(false); }
    EquipStatsHold(const EquipStatsHold&) = delete;
    ~EquipStatsHold() { SetCanShow(true); }

private:
    static void SetCanShow(bool canShow) {
        Game::EventMgr().FireNow(FightMainEvents::ChangeEquipStatsCanShowEvent{canShow});
    }
};

}  // namespace VurHotfixRunTime
