#include "battle/hud/pages/ActingUnit.h"

#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/run/PveBattleController.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "framework/Game.h"
#include "protocol/Units.h"
#include "protocol/WorldBoss.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Units.h"
#include "world/units/UnitKinds.h"
#include "world/units/UnitTargets.h"

namespace VurHotfixRunTime {

// Returns the player's own character in a run and before the world's boss. Elsewhere nobody walks about before a fight,
// although the last run's party is still known.
static std::shared_ptr<const Msg::BattleUnitData> WalkingUnit() {
    const EProcedureType here = ProcedureHelper::Present();
    const auto& atTheBoss = Game::Get<WorldBossController>().Data();
    if (here == EProcedureType::WorldBoss) return atTheBoss ? atTheBoss->Data : nullptr;
    return FightMode::Of(here).HasParty ? Game::Get<PveBattleController>().OwnerData() : nullptr;
}

std::shared_ptr<const Msg::BattleUnitData> ActingUnit() {
    const auto& fighting = Game::Get<FightingController>();
    if (const FightState* fight = fighting.Fight()) {
        if (auto acting = fight->Find(fighting.mCurRole)) return acting;
        if (auto own = fight->Find(Game::Get<CharacterDataController>().UUID())) return own;
    }
    return WalkingUnit();
}

std::string NameOf(const Msg::BattleUnitData& unit) {
    const std::string name = engine::PlainWords(unit.Name);
    const auto* row = name.empty() ? UnitBaseManager::instance().Find(static_cast<int>(unit.UnitId)) : nullptr;
    return row ? row->Name : name;
}

Msg::UnitAttr AttributesOf(const Msg::BattleUnitData& unit) {
    const Unit* figure = FightingHelper::FindUnitEx(unit.Uuid);
    if (!figure && LocalPlayer::sCurrent && LocalPlayer::sCurrent->UUID() == unit.Uuid) figure = LocalPlayer::sCurrent;
    if (figure && figure->UnitAttrib().MaxHp > 0) return figure->UnitAttrib();
    return unit.UnitAttr ? *unit.UnitAttr : Msg::UnitAttr();
}

ESkillState StateOf(const Msg::BattleUnitData& unit, const Msg::SkillData& skill, const SkillBase& row,
                    const FightMode& mode) {
    constexpr int kOutburst = 27;  // SkillBase::Type of skills that need full pressure
    constexpr uint32_t kFullPressure = 100;
    const FightState* fight = Game::Get<FightingController>().Fight();
    if (!skill.IsNotLimitCount && (fight ? skill.BattleCount : skill.InstanceCount) <= 0) return ESkillState::UsedUp;
    if (skill.Cd > 0) return ESkillState::Resting;
    if (row.Type == kOutburst && AttributesOf(unit).Pressure < kFullPressure) return ESkillState::Calm;
    const bool isAtBoss = mode.IsBoss && row.AimCamp != 0;  // a boss stands in all places
    if (!fight || isAtBoss) return ESkillState::Ready;
    const auto rule = static_cast<UnitTargets::ESelf>(row.AimOwner);
    int place = 0;
    for (const auto& one : row.AimCamp == 0 ? fight->Attackers() : fight->Defenders())
        if (UnitTargets::IsMeant(row.AimPos.Pos, rule, place++, one->Uuid == unit.Uuid)) return ESkillState::Ready;
    return ESkillState::NobodyNear;
}

}  // namespace VurHotfixRunTime
