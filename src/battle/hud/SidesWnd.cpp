#include "battle/hud/SidesWnd.h"

#include "battle/fight/FightingController.h"
#include "battle/hud/pages/ActingUnit.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr std::array kSides{std::pair{EFightSide::Attacker, "AttackPlayer"},
                            std::pair{EFightSide::Defender, "DefensePlayer"}};

// Returns the side's leader; its first unit if nobody is marked as leader.
const FightState::Unit& LeaderOf(const FightState::Units& units) {
    const auto leader = std::ranges::find_if(units, [](const auto& unit) { return unit->LeaderFlag != 0; });
    return leader == units.end() ? units.front() : *leader;
}

// Returns the name of the portrait for the unit's skin; without a skin, as for monsters, for the unit itself.
std::string PortraitOf(const Msg::BattleUnitData& unit) {
    const auto* skin = SkinBaseManager::instance().Find(static_cast<int>(unit.UnitId * 100 + unit.SkinId));
    const auto* row = UnitBaseManager::instance().Find(static_cast<int>(unit.UnitId));
    return skin ? skin->icon : row ? row->Icon : "";
}

}  // namespace

void SidesWnd::AfterShow() {
    Listen<FightingEvents::FightingStartEvent>(&SidesWnd::InitFightingInfo);
    Listen<FightingEvents::RoundRptFinishEvent>(&SidesWnd::RefreshHp);
    Listen<UnitEvents::AlterAttribute>(&SidesWnd::OnAlterAttribute);
    InitFightingInfo();
}

void SidesWnd::InitFightingInfo() {
    const FightState* fight = Game::Get<FightingController>().Fight();
    for (const auto& [side, name] : kSides) {
        engine::Node* plate = Find(name);
        const bool isThere = fight && !fight->On(side).empty();
        SetActive(plate, isThere);
        if (!isThere) continue;
        const auto& leader = *LeaderOf(fight->On(side));
        SetIcon("Head", EIconType::Unit, PortraitOf(leader), plate);
        SetText("NameText", NameOf(leader), plate);
        SetText("LevelText", engine::Format("Lv.{0}", leader.Level), plate);
        int64_t& most = mMaxHp[static_cast<size_t>(side)] = 0;
        for (const auto& unit : fight->On(side)) most += AttributesOf(*unit).MaxHp;
    }
    RefreshHp();
}

void SidesWnd::RefreshHp() {
    const FightState* fight = Game::Get<FightingController>().Fight();
    if (!fight) return;
    for (const auto& [side, name] : kSides) {
        int64_t left = 0;
        for (const auto& unit : fight->On(side)) left += AttributesOf(*unit).Hp;
        const int64_t most = std::max<int64_t>(mMaxHp[static_cast<size_t>(side)], 1);
        ShowRatio(Find<engine::Slider>("Hp", Find(name)), static_cast<double>(left), static_cast<double>(most));
        SetText("Text", engine::Format("{0}%", std::min<int64_t>(left * 100 / most, 100)), Find("Hp", Find(name)));
    }
}

void SidesWnd::OnAlterAttribute(const UnitEvents::AlterAttribute& event) {
    if (event.AttributeType == Msg::EAttributeType::Hp) RefreshHp();
}

}  // namespace VurHotfixRunTime
