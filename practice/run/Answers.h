#pragma once
#include "practice/Answer.h"
#include "practice/Orders.h"
#include "practice/run/Run.h"

// Functions that several answers about a run use.
namespace practice {

// Answers a request about the player's run. Without a run the request is ignored.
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

// Tells the players how far the run's aim is met, or takes them from a cleared floor of a mystery realm to the next.
void TellTask(Run& run);
// Tells the players that the party stands on another floor.
void TellFloor(Run& run);
// Marks a map object as cleared, and tells the players of it and of its result.
void TellCleared(Player& player, Run& run, Msg::MapObjectData& object, std::shared_ptr<Msg::MapObjResult> result);
// Asks all players what to do with a map object that one of them has touched or stepped on.
void TouchObject(Player& player, Run& run, const Msg::MapObjectData& object);
// Starts a fight against these monsters, or against the object's own.
void StartFight(Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters);
void StartFight(Run& run, const Msg::MapObjectData& object);
// Begins a run for the player alone, or refuses if he may not enter. A treasure map changes what the dungeon holds.
void SetOut(Player& player, const BattleBase& battle, Fight::Side team,
            const std::shared_ptr<Msg::TreasureData>& treasure = nullptr);
// Gives the reward once if the aim is met. The battle is then noted as won, and counts for tasks.
void Succeed(Player& player, Run& run);
void SettleRun(Player& player, Run& run);
void NoteWon(Player& player, int battle);  // notes a battle as won
// Counts a won battle for tasks and other goals. Battles that were settled without a run count, too.
void CountExploration(Player& player, const BattleBase& battle);
// Takes the player and his units out of the party; the units finish a fight under way. He may still sort his loot.
void LeaveTeam(Player& player, Run& run);
// Takes the player out of the party and the run.
void LeaveOthers(Player& player, Run& run);
// Begins the run for everybody at once, as soon as all have loaded it.
void BeginWhenReady(Run& run);
// Chooses a new leader if the old one is gone or dead.
void EnsureLeader(Run& run);

}  // namespace practice
