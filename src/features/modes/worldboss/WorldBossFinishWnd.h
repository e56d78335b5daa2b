#pragma once
#include "battle/settlement/BossFinishWnd.h"
#include "features/modes/worldboss/WorldBossController.h"

namespace VurHotfixRunTime {

class WorldBossFinishWnd final : public BossFinishWnd {
public:
    WorldBossFinishWnd() : BossFinishWnd(64, [] { Game::Get<WorldBossController>().C2L_LeaveWb(); }) {}
};

}  // namespace VurHotfixRunTime
