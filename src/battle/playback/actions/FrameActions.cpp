#include <set>

#include "battle/hud/tips/FightTips.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "engine/Scene.h"
#include "engine/Tween.h"
#include "protocol/Fight.h"
#include "tables/catalogue/Skills.h"
#include "world/camera/CameraHelper.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime::BT {

namespace {

void Mark(const BTDatabase& stage, int64_t uuid, HudFlag::EMarkType type) {
    const Unit* unit = stage.FindUnit(uuid);
    if (auto* flag = unit ? unit->HudFlagComponent() : nullptr) flag->DisplayMarker(true, type);
}

// Marks the units at which the action was aimed, even if another unit caught the hit; never marks the actor itself.
void MarkAims(const BTDatabase& stage, const Msg::OperaReport& operation, int64_t owner) {
    if (const auto& skill = operation.SkillReport) {
        for (const auto& target : skill->Targets) {
            if (!target || target->TargetUUID == owner) continue;
            const bool isOther = target->SrcUUID && target->SrcUUID != owner;
            Mark(stage, isOther ? target->SrcUUID : target->TargetUUID, HudFlag::EMarkType::Hit);
        }
    } else if (operation.ItemReport) {
        Mark(stage, operation.ItemReport->TargetUUID, HudFlag::EMarkType::Hit);
    }
}

}  // namespace

void ActionSkillReportEnd(BTDatabase& stage) {
    if (!stage.Closeups) return;
    stage.Closeups->Units.PutBack();
    stage.Closeups->Camera.Reset();
}

Course ActionMarker(BTDatabase& stage, Record<Msg::ActionReport> report) {
    constexpr float ACTION_MARKER_DURATION = 0.7f, kGrow = 0.25f, kShrink = 0.15f;
    const int64_t owner = report->OwnerUUID;
    const Undo undo([&stage, owner] {
        for (const UnitGroup* group : {stage.Attacker, stage.Defencer, stage.Party})
            for (const auto& unit : group ? group->Units() : std::vector<std::shared_ptr<Unit>>())
                if (auto* flag = unit->HudFlagComponent()) flag->DisplayMarker(false);
        if (const Unit* unit = stage.FindUnit(owner)) unit->Transform()->SetLocalScale(engine::Vec3::One());
    });
    FightTips::Held name;
    Mark(stage, owner, HudFlag::EMarkType::Attacker);
    if (const auto& operation = report->OperaReport) {
        MarkAims(stage, *operation, owner);
        const auto* skill = operation->SkillReport
                                ? SkillBaseManager::instance().Find(static_cast<int>(operation->SkillReport->SkillID))
                                : nullptr;
        using enum FightTips::EPos;
        const bool isLeft = stage.Attacker && stage.Attacker->IsExistUnit(owner);
        if (skill) name = FightTips::ShowAt(isLeft ? SkillTip_Left : SkillTip_Right, skill->Name);
    }
    if (const Unit* unit = stage.FindUnit(owner)) {
        engine::ScaleTo(unit->Transform(), engine::Vec3::One() * 1.035f, kGrow).SetEase(engine::Ease::OutBack);
        co_await Seconds{kGrow};
    }
    if (const Unit* unit = stage.FindUnit(owner)) engine::ScaleTo(unit->Transform(), engine::Vec3::One(), kShrink);
    co_await Seconds{ACTION_MARKER_DURATION - kGrow};
}

// Moves all units into their rows. Waits for that 0.6 seconds at most, as another move may stop a unit on its way.
Course ActionAlignUnitGroup(BTDatabase& stage) {
    constexpr float kLongest = 0.6f;
    const auto moving = std::make_shared<int>(0);
    for (UnitGroup* group : std::set<UnitGroup*>{stage.Attacker, stage.Defencer, stage.Party}) {
        if (!group) continue;
        ++*moving;
        group->AlignTeam(true, [moving] { --*moving; });
    }
    for (Progress time(kLongest); *moving > 0 && time.GoesOn();) co_await NextFrame{};
}

void OprateHUD(BTDatabase&, bool isOpen) {
    if (!isOpen)
        CameraHelper::ResetHudCamera();
    else if (CameraHelper::HudCamera)
        CameraHelper::HudCamera->cullingMask = engine::Layers::Mask({"HudPopup"});
}

void BTTimerScale(BTDatabase&, int speed) { PlayAt(speed); }
void PlayAt(int speed) {
    constexpr float kScales[]{1, 1.5f, 2.5f, 4};
    engine::Time::SetScale(kScales[std::clamp(speed, 0, 3)]);
}

}  // namespace VurHotfixRunTime::BT
