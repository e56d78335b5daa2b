// The scene that plays a recorded fight of the guilds' war, by handling the server's recorded commands once more.
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightScene.h"
#include "battle/fight/FightingController.h"
#include "features/arena/competition/PvpUIEvent.h"
#include "features/guild/war/GuildWarController.h"
#include "protocol/GuildWar.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::Guildwar;
GuildWarController& War() { return Game::Get<GuildWarController>(); }
}  // namespace

class ProcedureGuildWar final : public FightScene {
public:
    ProcedureGuildWar() : FightScene(kMode, {"GuildWarFightMainWnd"}) {}
    void OnLeave(Machine& owner, bool isShutdown) override {
        StopListening();
        FightScene::OnLeave(owner, isShutdown);
    }

protected:
    // Handles all recorded commands at once; BattleQueue plays them one after the other.
    void OnStage() override {
        constexpr int kNothing = 31116;
        const auto reports = War().CurrentReports();
        if (!reports || reports->empty()) return AskToLeave(kNothing);
        Listen<FightingEvents::FightingFinishEvent>(&ProcedureGuildWar::OnEnd);
        Listen<FightingEvents::FightingStartEvent>(&ProcedureGuildWar::OnShown);
        Listen<FightingEvents::RoundRptFinishEvent>(&ProcedureGuildWar::OnShown);
        Listen<PvpUIEvent::PvpSettleEvent>(&ProcedureGuildWar::EndFight);
        for (const auto& report : *reports) {
            BufferReader command(report->Data);
            CommandHelper::Process(command);
        }
    }

private:
    void OnEnd() {
        constexpr int kOver = 31118;
        AskToLeave(kOver);
    }
    // Offers to leave when nothing more is to be played: recordings may be incomplete.
    void OnShown() {
        constexpr int kNoMore = 31117;
        if (Game::Get<BattleQueue>().IsIdle() && !Game::Get<FightingController>().IsLastRound()) AskToLeave(kNoMore);
    }
    static void AskToLeave(int text) {
        const auto leave = [] { War().ReqGuildWarActionExit(); };
        MessageBoxWnd::ShowMsgBox2(EStyle::Confirm, CommonHelper::GetTranslate(text), leave, {}, leave);
    }
};
static const RegisterProcedure<ProcedureGuildWar> sProcedure{kMode};

}  // namespace VurHotfixRunTime
