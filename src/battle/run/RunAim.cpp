#include "battle/run/RunAim.h"

#include "battle/run/PveBattleController.h"
#include "engine/Format.h"
#include "framework/Game.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Towers.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

// Returns the number that the aim asks for; treasure maps have a table of their own for it.
static std::optional<int> WantedCount(const BattleBase& battle) {
    const auto& map = Game::Get<PveBattleController>().MapInfo();
    const auto treasure = map ? map->TreasureData : nullptr;
    if (!treasure) return battle.mission.Num;
    const TreasureBase* row = TreasureBaseManager::instance().Find(battle.id, treasure->Quality);
    return row ? std::optional(row->mission.Num) : std::nullopt;
}

std::optional<RunAim> RunAim::Now() {
    constexpr int kTitle = 540, kFloor = 541;
    const auto& run = Game::Get<PveBattleController>();
    const auto& task = run.TaskInfo();
    const BattleBase* battle = BattleBaseManager::instance().Find(run.BattleID());
    if (!battle || !task) return std::nullopt;
    const bool isMystery = battle->IsOfRealm();
    RunAim aim{isMystery ? CommonHelper::Format(kFloor, task->MijingCurLevel) : CommonHelper::GetTranslate(kTitle), ""};
    if (const auto wanted = WantedCount(*battle))
        aim.text = engine::Format("{0}(<color={1}>{2}/{3}</color>)", battle->missionDesc,
                                  task->IsFinish ? "#57c9b5" : "#ce6642", task->Count, *wanted);
    return aim;
}

}  // namespace VurHotfixRunTime
