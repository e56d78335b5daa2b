#pragma once
#include "practice/Answer.h"
#include "practice/Orders.h"
#include "practice/run/Run.h"

// What the answers about a run share.
namespace practice {

// A request about the run under way. Without one it is not heard.
template <class Command>
struct OnRun {
    template <class F>
    explicit OnRun(F answer)
        : mOn([answer](Player& player, const typename Command::Message& request) {
              if (const auto run = RunOf(player)) answer(player, *run, request);
          }) {}

private:
    On<Command> mOn;
};

// How far the aim is. A floor of a mystery realm that is cleared leads to the next one.
void TellTask(Run& run);
// The party stands on another floor.
void TellFloor(Run& run);
// A thing on the way is done with, and this came of it.
void TellCleared(Player& player, Run& run, Msg::MapObjectData& object, std::shared_ptr<Msg::MapObjResult> result);
// Somebody turns to a thing, or steps on it: all are asked what to do.
void Touch(Player& player, Run& run, const Msg::MapObjectData& object);
// Against these, or against those who live here.
void StartFight(Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters);
void StartFight(Run& run, const Msg::MapObjectData& object);
// The player sets out alone; refused when he may not. A treasure map says more about the place.
void SetOut(Player& player, const BattleBase& battle, Fight::Side team,
            const std::shared_ptr<Msg::TreasureData>& treasure = nullptr);
// If the aim is met: what that brings, once. It is remembered, and counts for the tasks that wait for it.
void Succeed(Player& player, Run& run);
void Settle(Player& player, Run& run);
void Pass(Player& player, int battle);  // it was won once
// For the goals that ask for it; a sweep is as good.
void Explored(Player& player, const BattleBase& battle);
// The others go on without the player and his units, which finish a fight under way by themselves. His loot keeps him.
void LeaveTeam(Player& player, Run& run);
// The same, and he goes home.
void LeaveOthers(Player& player, Run& run);
// It begins for everybody at once, as soon as all have loaded it.
void BeginWhenReady(Run& run);
// Somebody leads again, if the leader is gone or dead.
void KeepLed(Run& run);

}  // namespace practice
