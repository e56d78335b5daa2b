#include "battle/hud/tips/Tips_FightMonsterWnd.h"

#include "battle/fight/FightingHelper.h"
#include "battle/run/PveBattleController.h"
#include "engine/RectTransform.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/guide/GuideController.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/widgets/Show.h"
#include "world/builders/GameDefine.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_FightMonsterWnd, WindowBase>();

void Tips_FightMonsterWnd::ShowAt(engine::Vec2 position) {
    const UnitGroup* enemies = FightingHelper::GetDefencer();
    if (!enemies || !GameDefine::CurrentCamera || Game::Get<GuideController>().IsGuideing()) return;
    const auto hits =
        engine::CastRay(GameDefine::CurrentCamera->ScreenRay(position), 20, engine::Layers::Mask({"Unit"}));
    for (const auto& hit : hits)
        for (const auto& unit : enemies->Units())
            if (unit->TouchNodeGo() == hit.node && unit->UnitType() != EUnitType::Corpse) {
                Game::WindowsMgr().ShowWindow<Tips_FightMonsterWnd>(unit.get(), position);
                return;
            }
}

void Tips_FightMonsterWnd::Hide() { Game::WindowsMgr().CloseWindow<Tips_FightMonsterWnd>(); }

void Tips_FightMonsterWnd::InitData(const Unit* unit, engine::Vec2 position) {
    mUnitInfo = unit;
    mPos = position;
}

void Tips_FightMonsterWnd::AfterInit() { RegisterEventClick("Close", &Hide); }

void Tips_FightMonsterWnd::AfterShow() {
    if (!mUnitInfo) return;
    // Places the card above the finger, never beyond the screen's sides.
    engine::Node* card = Find("Tips");
    PlaceAt(card, mPos);
    constexpr float kMaxX = 432;
    const engine::Vec3 place = card->LocalPosition();
    card->SetLocalPosition({std::clamp(place.x, -kMaxX, kMaxX), 60, place.z});

    const UnitBase* row = mUnitInfo->GetUnitBase();
    SetIcon("Icon", EIconType::Unit, row ? row->Icon : "");
    SetText("NameText", mUnitInfo->Name());
    SetText("LevelText", Level());
    SetText("TypeText", row ? row->monsterType : "");
    const Msg::UnitAttr& now = mUnitInfo->UnitAttrib();
    SetText("HpText", engine::Format("{0}/{1}", now.Hp, now.MaxHp));
    SetText("AttackText", engine::Format("{0}-{1}", now.MinAttack, now.MaxAttack));
    SetText("DefText", now.Defense);
    SetText("DodgeText", now.Dodge);
    SetText("SpeedText", now.Agility);
    const auto percent = [](uint32_t value) { return engine::Format("{0}%", value / 100); };
    SetText("StunResText", percent(now.StunResist));
    SetText("CorrosionResText", percent(now.CorrosionResist));
    SetText("BleedResText", percent(now.BleedResist));
    SetText("DebuffResText", percent(now.DebuffResist));
}

// Returns the level to show: in a run that of the run or its treasure map, in other fights that of the unit.
std::string Tips_FightMonsterWnd::Level() const {
    const auto& run = Game::Get<PveBattleController>();
    const BattleBase* battle = BattleBaseManager::instance().Find(run.BattleID());
    if (!battle || ProcedureHelper::Present() != EProcedureType::Pve)
        return engine::Format("Lv{0}", mUnitInfo->Level());
    const auto treasure = run.MapInfo() ? run.MapInfo()->TreasureData : nullptr;
    const bool isTreasure = battle->levelType == BattleBase::TreasureMap && treasure && treasure->Lv > 0;
    return engine::Format("Lv{0}", isTreasure ? static_cast<int>(treasure->Lv) : battle->monsterLv);
}

}  // namespace VurHotfixRunTime
