#include "battle/hud/pages/ActingUnit.h"

#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/run/PveBattleController.h"
#include "features/character/CharacterDataController.h"
#include "framework/Game.h"
#include "protocol/Units.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

std::shared_ptr<const Msg::BattleUnitData> ActingUnit() {
    const auto& fighting = Game::Get<FightingController>();
    if (const FightState* fight = fighting.Fight()) {
        if (auto acting = fight->Find(fighting.mCurRole)) return acting;
        if (auto own = fight->Find(Game::Get<CharacterDataController>().UUID())) return own;
    }
    return Game::Get<PveBattleController>().OwnerData();
}

Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit) {
    const Unit* figure = FightingHelper::FindUnitEx(unit.Uuid);
    if (!figure && LocalPlayer::sCurrent && LocalPlayer::sCurrent->UUID() == unit.Uuid) figure = LocalPlayer::sCurrent;
    if (figure) return figure->UnitAttrib();
    return unit.UnitAttr ? *unit.UnitAttr : Msg::UnitAttr();
}

}  // namespace VurHotfixRunTime
