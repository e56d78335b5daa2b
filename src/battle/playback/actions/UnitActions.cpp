#include "battle/fight/FightingController.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/Targets.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Fight.h"
#include "protocol/PVE.h"
#include "protocol/SkillData.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "ui/shared/CommonHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitEffectComponent.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime::BT {

namespace {

using TargetType = Msg::TargetReport::Types::ETargetReportType;

constexpr float kBornTime = 0.5f, kDeathStep = 0.5f, kItemStep = 0.5f;

float Distance(int hundredths) { return static_cast<float>(hundredths) * 0.01f; }
float Time(int milliseconds) { return static_cast<float>(milliseconds) * 0.001f; }

void TakePlaces(UnitGroup& group, const Places& places) {
    for (const auto& place : places)
        if (place) group.SetOriginalPos(place->Uuid, place->Index);
}

}  // namespace

// ---- The units that an action is about

int64_t OneActor(const BTDatabase& stage, Msg::EActorType actor) {
    if (stage.Kind == EBTReportType::ClearupObj) return stage.Clearup ? stage.Clearup->ActivePlayer : 0;
    if (stage.Kind == EBTReportType::BuffOnly || actor == Msg::EActorType::BuffTarget)
        return stage.Buff ? stage.Buff->TargetUUID : 0;
    return stage.Skill && actor == Msg::EActorType::Self ? stage.Skill->OwnerUUID : 0;
}

Unit* FindOrTell(const BTDatabase& stage, int64_t uuid, const char* action) {
    Unit* unit = stage.FindUnit(uuid);
    if (!unit) Logger::LogErrorFormat("{0} 找不到目标单位 uuid = {1}", action, uuid);
    return unit;
}

UnitGroup* SideOf(const BTDatabase& stage, int64_t uuid) {
    if (UnitGroup* group = stage.GroupOf(uuid)) return group;
    const FightState* fight = Game::Get<FightingController>().Fight();
    const auto side = fight ? fight->SideOf(uuid) : std::nullopt;
    if (!side) return nullptr;
    return *side == EFightSide::Attacker ? stage.Attacker : stage.Defencer;
}

void Strike(const BTDatabase& stage) {
    if (stage.IsStruck) *stage.IsStruck = true;
}

// Waits until the skill is seen to hit, but one second at most: some playbacks never show a hit.
Course AwaitStrike(BTDatabase& stage) {
    constexpr float kLongest = 1;
    for (Progress time(kLongest); stage.IsStruck && !*stage.IsStruck && time.GoesOn();) co_await NextFrame{};
}

// ---- Poses and moves of units

// Plays a pose of the actor or of the skill's targets. A target that was missed dodges instead of showing the hit.
void ActionPlayAnimation(BTDatabase& stage, Record<Msg::ActionPlayAnimationData> data) {
    const auto play = [&](int64_t uuid, const std::string& pose) {
        if (Unit* unit = FindOrTell(stage, uuid, "ActionPlayAnimation")) unit->PlayAnimation(pose);
    };
    if (const int64_t one = OneActor(stage, data->ActorType)) return play(one, data->Animation);
    if (!stage.Skill || data->ActorType != Msg::EActorType::Target) return;
    Strike(stage);
    for (const auto& target : stage.Skill->Targets) {
        if (!target) continue;
        const bool isSplash = IsSplash(*target), isAside = data->Animation == "hit" && IsMissed(*target);
        if (isSplash == data->IsAdditionalDamage && !(isSplash && target->TargetUUID == stage.Skill->OwnerUUID))
            play(target->TargetUUID, isAside ? "dodge" : data->Animation);
    }
}

// Moves the actor, or pushes the targets the way the actor faces.
Course ActionUnitMovement(BTDatabase& stage, Record<Msg::ActionUnitMovementData> data) {
    const int64_t one = OneActor(stage, data->ActorType);
    const Unit* owner = FindOrTell(stage, one || !stage.Skill ? one : stage.Skill->OwnerUUID, "ActionUnitMovement");
    if (!owner || data->Duration <= 0) co_return;
    std::vector<int64_t> moving;
    if (one) {
        moving.push_back(one);
    } else {
        for (const auto& target : stage.Skill->Targets)
            if (target && target->Type == TargetType::Attack) moving.push_back(target->TargetUUID);
    }
    const engine::Vec3 way =
        engine::Vec3{Distance(data->MoveDisX), Distance(data->MoveDisY)} * (owner->FlipX() ? -1.0f : 1.0f);
    float done = 0;
    for (Progress time(Time(data->Duration)); time.GoesOn(); co_await NextFrame{}) {
        const engine::Vec3 step = way * (time.Part() - std::exchange(done, time.Part()));
        for (const int64_t uuid : moving)
            if (Unit* unit = stage.FindUnit(uuid)) unit->SetLocalPostion(unit->Position() + step);
    }
}

Course ActionResetUnit(BTDatabase& stage, Record<Msg::ActionResetUnitData> data) {
    if (!stage.Closeups) co_return;
    stage.Closeups->Units.BeginReturn();
    for (Progress time(Time(data->Duration)); time.GoesOn(); co_await NextFrame{})
        stage.Closeups->Units.Return(time.Part());
    stage.Closeups->Units.PutBack();
    for (UnitGroup* group : {stage.Attacker, stage.Defencer, stage.Party})
        if (group) group->PlayAnimation("idle_atk");
}

// ---- Units that die, appear or change

Course ActionUnitDead(BTDatabase& stage, int64_t uuid, EDeadType type) {
    co_await Seconds{kDeathStep};
    Unit* dying = FindOrTell(stage, uuid, "ActionUnitDead");
    if (!dying) co_return;
    auto* effects = dying->EffectComponent();
    if (type == EDeadType::Skill && effects) effects->PlayEffect(kDeathEffect, 1, 0, 0);
    const auto colour = [&](engine::Color color) {
        if (Unit* unit = stage.FindUnit(uuid)) unit->SetColor(color);
    };
    for (Progress time(kDeathStep); time.GoesOn(); co_await NextFrame{})
        colour(engine::Lerp(engine::Color{}, engine::Color{0, 0, 0, 1}, time.Part()));
    for (Progress time(kDeathStep); time.GoesOn(); co_await NextFrame{}) colour({0, 0, 0, 1 - time.Part()});
    if (stage.Closeups) stage.Closeups->Units.RemoveUnit(uuid);
    if (UnitGroup* group = stage.GroupOf(uuid)) group->RemoveUnit(uuid, true);
    Game::EventMgr().Fire(FightingCtrlEvents::BTUnitDeadEvent{uuid});
}

Course ActionUnitBorn(BTDatabase& stage, UnitData unit) {
    UnitGroup* group = SideOf(stage, unit->Uuid);
    if (!group) group = stage.Defencer;
    if (!group) co_return;
    group->RemoveUnit(unit->Uuid);
    if (Unit* born = group->AddUnit(unit)) born->PlayAnimation("born", false);
    co_await Seconds{kBornTime};
}

Course ActionUnitTrans(BTDatabase& stage, int64_t owner, UnitData unit, Places places) {
    UnitGroup* group = SideOf(stage, owner);
    if (!group) co_return;
    TakePlaces(*group, places);
    if (stage.Closeups) stage.Closeups->Units.RemoveUnit(owner);
    group->RemoveUnit(owner);
    group->AddUnitEx(unit);
    group->AlignTeam();
    if (owner == Game::Get<CharacterDataController>().UUID())
        Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoleChange{unit->Uuid});
    co_await Seconds{kBornTime};
}

std::string PartnerEffect() {
    constexpr int kEffect = 1205;  // row of MessyBase
    return CommonHelper::GetMessyBase(kEffect, "E_zh_CPvur_vdk");
}

Course ActioncallPartner(BTDatabase& stage, int64_t caller, Record<Msg::TargetReport> report) {
    UnitGroup* group = SideOf(stage, caller);
    if (!group) co_return;
    TakePlaces(*group, report->FighterIndexs);
    for (const auto& unit : report->NewUnit) {
        if (!unit) continue;
        group->RemoveUnit(unit->Uuid);
        const Unit* partner = group->AddUnitEx(unit);
        auto* effects = partner ? partner->EffectComponent() : nullptr;
        if (effects) effects->PlayEffect(PartnerEffect(), 1, 0, 0);
    }
    group->AlignTeam();
    co_await Seconds{kBornTime};
}

Course ActionUseItem(BTDatabase& stage, int64_t user, int64_t target, int itemId) {
    const Unit* who = FindOrTell(stage, user, "ActionUseItem");
    if (!who || !FindOrTell(stage, target, "ActionUseItem")) co_return;
    if (auto* popups = who->HudPopupComponent()) popups->Popup(EPopupType::UseItem, itemId);
    co_await Seconds{2 * kItemStep};
}

}  // namespace VurHotfixRunTime::BT
