// Measures a round at its busiest: eight units with twenty effects on them, and numbers over all whom a skill strikes.
#include <benchmark/benchmark.h>

#include <ctime>

#include "Preview.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingBuilder.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/playback/PlaybackNeeds.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "engine/FrameLoop.h"
#include "engine/Time.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/FightCommands.h"
#include "protocol/Units.h"
#include "world/builders/PreLoader.h"
#include "world/events/FightingEvents.h"

namespace {

using namespace VurHotfixRunTime;

constexpr int kTeam = 4, kThunder = 102006;  // this skill strikes all enemies
constexpr int kStates[]{9, 37};              // BuffEffectBase: each shows an effect for as long as it lasts

std::shared_ptr<Msg::FighterInfoDef> Team(int64_t first, uint32_t unit) {
    auto team = std::make_shared<Msg::FighterInfoDef>();
    for (int64_t id = first; id < first + kTeam; ++id) {
        auto& fighter = Records::Add(team->BattleUnitDatas);
        fighter.Uuid = id;
        fighter.UnitId = unit;
        fighter.UnitAttr = std::make_shared<Msg::UnitAttr>();
        fighter.UnitAttr->MaxHp = fighter.UnitAttr->Hp = 1'000'000;
        for (const int state : kStates) {
            auto& buff = Records::Add(fighter.Buffer);
            buff.BufferUUID = id * 100 + state;
            buff.ResultType = state;
            buff.Count = 99;
        }
    }
    return team;
}

Msg::RoundReport Round() {
    Msg::RoundReport round;
    for (int64_t actor = 1; actor <= kTeam; ++actor) {
        auto& action = Records::Add(round.Actions);
        action.OwnerUUID = actor;
        action.OperaReport = std::make_shared<Msg::OperaReport>();
        const auto skill = action.OperaReport->SkillReport = std::make_shared<Msg::SkillOperReport>();
        skill->OwnerUUID = actor;
        skill->SkillID = kThunder;
        for (int64_t target = kTeam + 1; target <= 2 * kTeam; ++target) {
            auto& hit = Records::Add(skill->Targets);
            hit.TargetUUID = target;
            hit.Value = std::make_shared<Msg::AlterValue>();
            auto& change = Records::Add(hit.Value->AttriDatas);
            change.AttriType = Msg::EAttributeType::Hp;
            change.Value = 999'000;
            change.Dvalue = 1000;
            change.Type = Msg::EAttriDataType::Reduce;
        }
    }
    return round;
}

// Plays rounds: one core works at most 4 ms for a frame, the first round included.
void PlayRounds(benchmark::State& state) {
    StartPreview();
    PreLoader scene;
    AddStage(scene);
    const auto loaded = scene.StartLoad();
    while (!loaded.Done()) WindowPreview::Settle();
    CloseupMgr closeups;
    closeups.Init();
    FightingBuilder fight{EProcedureType::Pvp};
    fight.Init(closeups, nullptr);
    Game::Get<FightingController>().SetSpeed(1);
    Game::Get<BattleQueue>().SetSceneLoaded(true);
    ReceiveCommand<L2C_NoticeStartFightCommand>([](auto& notice) {
        notice.FightInfo = std::make_shared<Msg::FightInfoDef>();
        notice.FightInfo->Attacker = Team(1, 1020);
        notice.FightInfo->Defender = Team(kTeam + 1, 3002);
    });
    const auto frame = [&] {
        engine::FrameLoop::Step(1.0f / 60);
        GameModuleManager::Update(1.0f / 60);
        fight.Update(1.0f / 60);
    };
    while (!FightingHelper::GetDefencer()) frame();
    for (int settling = 0; settling < 60; ++settling) frame();

    static bool isOver = true;
    Game::EventMgr().Subscribe<FightingEvents::RoundRptFinishEvent>([] { isOver = true; });
    std::clock_t worst = 0;
    int rounds = 0;
    for (auto _ : state) {
        state.PauseTiming();
        if (std::exchange(isOver, false)) {
            ++rounds;
            ReceiveCommand<L2C_NoticeRoundReportCommand>(
                [](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(Round()); });
            while (engine::Time::Scale() == 1) frame();  // the round waits until its files are loaded
        }
        state.ResumeTiming();
        const std::clock_t begin = std::clock();  // the time of this process alone, whatever else the machine does
        frame();
        worst = std::max(worst, std::clock() - begin);
    }
    state.counters["worst ms"] = 1000.0 * static_cast<double>(worst) / CLOCKS_PER_SEC;
    state.counters["rounds"] = rounds;
    fight.Release();
    closeups.Release();
}
BENCHMARK(PlayRounds)->Unit(benchmark::kMillisecond)->Iterations(3600);

}  // namespace

BENCHMARK_MAIN();
