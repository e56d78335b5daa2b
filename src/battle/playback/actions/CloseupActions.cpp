#include "battle/dungeon/map/MazeMapBuilder.h"
#include "battle/fight/FightingHelper.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "engine/Tween.h"
#include "protocol/Fight.h"
#include "protocol/SkillData.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Presentation.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime::BT {

namespace {

float Distance(int hundredths) { return static_cast<float>(hundredths) * 0.01f; }
float Time(int milliseconds) { return static_cast<float>(milliseconds) * 0.001f; }

}  // namespace

// Moves a unit into the close view. A target's place there is mirrored if the actor faces the other way.
void ActionUnitCloseup(BTDatabase& stage, Record<Msg::ActionUnitCloseupData> data) {
    if (!stage.Closeups) return;
    int64_t uuid = OneActor(stage, data->ActorType);
    int64_t facing = uuid;
    if (!uuid) {
        if (!stage.Skill || data->ActorType != Msg::EActorType::Target) return;
        const int index = FightingHelper::GetAtkRealIndex(stage.Skill->Targets, data->TargetIndex);
        if (index < 0) return;
        uuid = stage.Skill->Targets[static_cast<size_t>(index)]->TargetUUID;
        facing = stage.Skill->OwnerUUID;
    }
    Unit* unit = FindOrTell(stage, uuid, "ActionUnitCloseup");
    const Unit* actor = stage.FindUnit(facing);
    if (unit && actor)
        stage.Closeups->Units.AddUnit(*unit, data->CloseupPos, Distance(data->OffsetX), Distance(data->OffsetY),
                                      actor->FlipX());
}

void ActionUnitCloseupOffset(BTDatabase& stage, Record<Msg::ActionUnitCloseupOffsetData> data) {
    using Type = Msg::TargetReport::Types::ETargetReportType;
    const Unit* actor = stage.Skill ? stage.FindUnit(stage.Skill->OwnerUUID) : nullptr;
    if (!actor) return;
    std::vector<Unit*> struck;
    for (const auto& target : stage.Skill->Targets)
        if (target && target->Type == Type::Attack)
            if (Unit* unit = FindOrTell(stage, target->TargetUUID, "ActionUnitCloseupOffset")) struck.push_back(unit);
    const int offsets[]{0, data->OffsetX0, data->OffsetX1, data->OffsetX2};
    const float shift = struck.size() < std::size(offsets) ? Distance(offsets[struck.size()]) : 0;
    for (Unit* unit : struck) unit->SetLocalPositionX(unit->Position().x + (actor->FlipX() ? -shift : shift));
}

void ActionSceneObjCloseup(BTDatabase& stage, Record<Msg::ActionSceneObjCloseupData> data) {
    if (!stage.MapBuilder || !stage.Closeups) return;
    const auto* prefab = stage.MapBuilder->GetSceneObjPrefabByName(data->PrefabName);
    if (!prefab) return Logger::LogErrorFormat("找不到场景物品预制 name = {0}", data->PrefabName);
    engine::Node* object = prefab->Instantiate();
    Utility::GameObj::SetLayer(object, GameLayer::Layer("FightAction"), true);
    MazeMapBuilder::ChangeMapObjState(object, false);
    stage.Closeups->Objects.AddGameObject(object, data->CloseupPos, Distance(data->OffsetX), Distance(data->OffsetY));
}

Course ActionCameraCloseup(BTDatabase& stage, Record<Msg::ActionCameraCloseupData> data) {
    const auto* closeup = CloseupBaseManager::instance().Find(data->CameraActionID);
    if (!closeup) Logger::LogErrorFormat("找不到此特写 {0}", data->CameraActionID);
    if (!closeup || !stage.Closeups) co_return;
    CameraCloseupMgr& camera = stage.Closeups->Camera;
    camera.StartCloseup(*closeup);
    const float whole = Time(closeup->TotalTime);
    for (Progress time(whole); time.GoesOn(); co_await NextFrame{}) camera.UpdateCloseup(*closeup, time.Part() * whole);
}

// Moves the camera back to its place at rest, equally fast at every speed of the fight.
Course ActionResetCamera(BTDatabase& stage, Record<Msg::ActionResetCameraData> data) {
    if (!stage.Closeups) co_return;
    const float seconds = Time(data->Duration) / 1.2f * engine::Time::Scale();
    for (Progress time(seconds); time.GoesOn(); co_await NextFrame{}) stage.Closeups->Camera.Return(time.Part());
}

// Turns the camera around the point that it looks at.
Course ActionCameraView(BTDatabase& stage, int64_t owner) {
    constexpr float kTime = 0.3f, kRadians = 0.017453292f;
    const bool isAttacker = stage.Attacker && stage.Attacker->IsExistUnit(owner);
    const float aside =
        static_cast<float>(isAttacker ? -ExtraParams::ActionCameraViewRotate : ExtraParams::ActionCameraViewRotate);
    const float degrees = owner ? aside : 0;
    engine::Node* camera = Utility::GameObj::Find(CameraHelper::CameraAdaptiveGo, "CameraCtrler");
    if (!camera) co_return;
    const float before = camera->EulerAngles().y, angle = before > 180 ? before - 360 : before;
    if (std::abs(angle - degrees) < 0.01f) co_return;
    const float way = -std::abs(camera->Position().z) * std::tan(degrees * kRadians);
    engine::MoveLocalX(camera, way, kTime).SetEase(engine::Ease::InOutCubic);
    engine::RotateTo(camera, {0, degrees, 0}, kTime).SetEase(engine::Ease::InOutCubic);
    co_await Seconds{kTime};
}

}  // namespace VurHotfixRunTime::BT
