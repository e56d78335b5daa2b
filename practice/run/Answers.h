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

void TellTask(Run& run);
// A thing on the way is done with, and this came of it.
void TellCleared(Player& player, Run& run, Msg::MapObjectData& object, std::shared_ptr<Msg::MapObjResult> result);
// Against these, or against those who live here.
void StartFight(Player& player, Run& run, const Msg::MapObjectData& object, const Fight::Side& monsters);
void StartFight(Player& player, Run& run, const Msg::MapObjectData& object);
void Settle(Player& player, Run& run);

}  // namespace practice
