// Module 5: touching and clearing map objects.
#include "practice/run/Answers.h"

#include "practice/run/Realm.h"
#include "practice/run/Wonders.h"
#include "protocol/PVECommands.h"
#include "rules/SceneObject.h"
#include "tables/catalogue/Battles.h"

namespace practice {

void TellTask(Run& run) {
    if (run.task->IsFinish && ClimbRealm(run)) return;
    run.Send<L2C_PveNoticeUpdateInstanceInfoCommand>([&](auto& notice) {
        notice.InfoType = Msg::L2C_NoticeInstanceInfo::Types::InstanceInfoType::Task;
        notice.TaskInfo = run.task;
    });
}

void TellCleared(Player& player, Run& run, Msg::MapObjectData& object, std::shared_ptr<Msg::MapObjResult> result) {
    object.IsDestroy = true;
    run.Send<L2C_NoticeClearupMapObjCommand>([&](auto& notice) {
        notice.MapObjectID = object.MapObjectID;
        notice.ActivePlayer = player.id;
        notice.Result = std::move(result);
    });
    if (run.battle.mission.Type != Run::ClearUp) return;
    run.Count(Run::ClearUp);
    TellTask(run);
}

namespace {

using Clear = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;

Clear ClearTypeOf(const Msg::MapObjectData& object) {
    const auto* row = VurHotfixRunTime::RowOf(object);
    return static_cast<Clear>(row ? row->ClearType : 0);
}

}  // namespace

void TouchObject(Player& player, Run& run, const Msg::MapObjectData& object) {
    run.Send<L2C_NoticeTriggerMapObjCommand>([&](auto& notice) {
        notice.MapObjectID = object.MapObjectID;
        Ask(player, run, object, notice);
    });
}

namespace {

const OnRun<C2L_TriggerMapObjCommand> sTrigger([](Player& player, Run& run, const Msg::C2L_TriggerMapObj& request) {
    const auto object = run.Object(request.MapObjectID);
    const bool isThere = object && !object->IsDestroy && !run.fight;
    player.Send<L2C_TriggerMapObjCommand>([&](auto& reply) { reply.Result = isThere ? kOk : kRefused; });
    if (isThere) TouchObject(player, run, *object);
});
const OnRun<C2L_ClearupMapObjCommand> sClear([](Player& player, Run& run, const Msg::C2L_ClearupMapObj& request) {
    const auto object = run.Object(request.MapObjectID);
    const bool isThere = object && !object->IsDestroy && !run.fight;
    player.Send<L2C_ClearupMapObjCommand>([&](auto& reply) { reply.Result = isThere ? kOk : kRefused; });
    if (!isThere) return;
    if (ClearTypeOf(*object) == Clear::Fight) return StartFight(run, *object);
    if (auto result = CarryOutChoice(player, run, *object, request))
        TellCleared(player, run, *object, std::move(result));
});

// ---- Orders for journeys

// Counts the run's aim as met.
const Order sFinish("finish", [](Player& player, int) {
    const auto run = RunOf(player);
    if (!run) return;
    run->task->IsFinish = true;
    TellTask(*run);
});

}  // namespace

}  // namespace practice
