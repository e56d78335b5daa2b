#include "battle/run/ReenterPveController.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/AnswerWait.h"
#include "protocol/Fight.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/ReEnterPveCommands.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "startup/log/Logger.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kUnderWay = 0;  // the server's answer if a run is under way
constexpr int kGoBack = 662, kIsOver = 31118;

void GoTo(EProcedureType scene) { Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{scene}); }

// Shows a question, in place of the waiting window that a lost connection has left open.
void ShowBox(MessageBoxWnd::EStyle style, int text, std::function<void()> confirm, std::function<void()> cancel,
             std::function<void()> close) {
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    MessageBoxWnd::ShowMsgBox2(style, CommonHelper::GetTranslate(text), std::move(confirm), std::move(cancel),
                               std::move(close));
}

bool IsInItsScene() {
    const EProcedureType here = ProcedureHelper::Present();
    return here == EProcedureType::Pve || here == EProcedureType::PvpReal;
}

}  // namespace

struct ReenterPveController::Replies {
    using Me = ReenterPveController;
    static inline const Handlers sAll{
        On<L2C_IsInPveBattleCommand>{{.isQuiet = true, .isAll = true},
                                     [](Me& me, const auto& reply) { me.RspIsInPveBattle(reply.Result == kUnderWay); }},
        OnView<L2C_CancelBattleCommand>{[](Me&, const auto&) {}},
        On<L2C_ReenterLastPveBattleCommand>{
            [](Me& me, const std::shared_ptr<Msg::L2C_LastPveBattleInfo>& last) { me.RspRenenterLastPve(last); }},
        // Any answer but "under way" means that there is no duel.
        On<L2C_IsInPvpBattleCommand>{
            {.isQuiet = true},
            [](Me& me, const auto&) { me.RspIsInPvpBattle(); },
            [](Me& me, const auto&) {
                if (ProcedureHelper::Present() != EProcedureType::PvpReal) return;
                me.mPatience.Clear();
                TellItIsOver();
            },
        },
        OnView<L2C_CancelPvpBattleCommand>{[](Me&, const auto&) {}},
        On<L2C_LastPvpBattleInfoCommand>{[](Me& me, const auto& last) { me.RspLastPvpBattle(last.Info); }},
    };
};

void ReenterPveController::Init() {
    ControllerBase::Init();
    Listen<ProcedureEvents::TransProcedureArgs>(&ReenterPveController::OnSceneTrans);
}

void ReenterPveController::Reset() {
    ControllerBase::Reset();
    mPatience.Clear();
    // Does not unblock the BattleQueue: its own reset does that.
    mLastPveBattleInfo = nullptr;
    mLastDuel = nullptr;
}

void ReenterPveController::Forget() {
    if (!mLastPveBattleInfo && !mLastDuel) return;
    mLastPveBattleInfo = nullptr;
    mLastDuel = nullptr;
    Game::Get<BattleQueue>().Block(false);
}

void ReenterPveController::OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event) {
    mPatience.Clear();  // the scene that waits is left
    if (event.NextProcedure != EProcedureType::Pve && event.NextProcedure != EProcedureType::PvpReal) Forget();
}

void ReenterPveController::ReqIsInPveBattle() {
    mIsCancelled = false;
    SendCommand<C2L_IsInPveBattleCommand>();
    SendCommand<C2L_IsInPvpBattleCommand>();
    mPatience.Clear();
    if (IsInItsScene()) mPatience.Run(GiveUp());
}

void ReenterPveController::ReturnSoon() { mPatience.Run(Return()); }
void ReenterPveController::CancelReturn() {
    mPatience.Clear();
    mIsCancelled = true;
}

engine::Task<> ReenterPveController::Return() {
    constexpr float kTimeToRead = 1.5f;
    co_await engine::Seconds(kTimeToRead);
    const auto& run = Game::Get<PveBattleController>();
    if (run.HasLeftFight() && !run.IsSettled()) ReqIsInPveBattle();  // else he is out of the fight
}

void ReenterPveController::ReqReenterLastPve() { SendCommand<C2L_ReenterLastPveBattleCommand>(); }
void ReenterPveController::ReqCancelPveBattle() { SendCommand<C2L_CancelPveBattleCommand>(); }
void ReenterPveController::C2L_ReenterLastPvpBattle() { SendCommand<C2L_ReenterLastPvpBattleCommand>(); }
void ReenterPveController::C2L_CancelPvpBattle() { SendCommand<C2L_CancelPvpBattleCommand>(); }

// ---- The question whether to go back

void ReenterPveController::Ask(std::function<void()> back, const std::function<void()>& giveUp) {
    ShowBox(MessageBoxWnd::EStyle::All, kGoBack, std::move(back), giveUp, giveUp);
}

// ---- Return to a dungeon run

void ReenterPveController::RspIsInPveBattle(bool isUnderWay) {
    const bool isHere = ProcedureHelper::Present() == EProcedureType::Pve;
    if (isUnderWay) {
        if (isHere) return mIsCancelled ? void() : ReqReenterLastPve();
        return Ask([this] { ReqReenterLastPve(); }, [this] { ReqCancelPveBattle(); });
    }
    if (!isHere) return;
    mPatience.Clear();
    TellItIsOver();
}

// If no answer comes for 20 seconds, offers the way to the town: a waiting scene has no exit of its own.
engine::Task<> ReenterPveController::GiveUp() {
    constexpr float kLongest = 20;
    for (AnswerWait wait; wait.Seconds() < kLongest; wait.Update()) co_await engine::NextFrame();
    if (IsInItsScene()) TellItIsOver();
}

void ReenterPveController::TellItIsOver() {
    const auto home = [] {
        if (IsInItsScene()) GoTo(EProcedureType::House);  // the scene offers nothing else to do
    };
    ShowBox(MessageBoxWnd::EStyle::Confirm, kIsOver, home, {}, home);
}

// Continues the run that a lost connection has interrupted. Drops earlier commands; later ones wait until the scene is
// loaded. A run that was still loading begins like a new one.
void ReenterPveController::RspRenenterLastPve(const std::shared_ptr<Msg::L2C_LastPveBattleInfo>& info) {
    mPatience.Clear();
    const auto& last = *info;
    auto& run = Game::Get<PveBattleController>();
    const bool isInRoom = !last.UnitCurrPos || last.UnitCurrPos->IsInRoom;
    const bool isLookingAround = ProcedureHelper::Present() == EProcedureType::Pve && run.isContinue && !run.isLeaving;
    if (!last.MapInfo) return TellItIsOver();  // the run ended while the player was asked
    if (!run.InitPveBattleInfo(
            {static_cast<int>(last.InstanceID), last.MapInfo, last.Teammates, last.TaskInfo, last.CampCount, isInRoom}))
        return TellItIsOver();
    run.isContinue = isLookingAround;
    mLastPveBattleInfo = last.State == Msg::EPveBattleState::PveLoading ? nullptr : info;
    Game::Get<BattleQueue>().Reset();
    Game::Get<BattleQueue>().Block(IsReenterPve());
    if (ProcedureHelper::Present() == EProcedureType::Pve)
        Game::EventMgr().FireNow(ProcedureEvents::RestartCurrentProcedureArgs{});
    else
        GoTo(EProcedureType::Pve);
    run.C2L_MapisOK();
    // Restores the mode that the player had before the connection was lost.
    if (const auto own = run.OwnerData()) Game::Get<FightingController>().SetMode(own->SetMode);
}

// ---- Return to a duel

void ReenterPveController::RspIsInPvpBattle() {
    if (ProcedureHelper::Present() == EProcedureType::PvpReal) return C2L_ReenterLastPvpBattle();
    Ask([this] { C2L_ReenterLastPvpBattle(); }, [this] { C2L_CancelPvpBattle(); });
}

// Continues the duel that a lost connection has interrupted. Later commands wait until the scene is loaded.
void ReenterPveController::RspLastPvpBattle(const std::shared_ptr<Msg::FightInfoDef>& info) {
    if (info && (!info->Attacker || !info->Defender))
        return Logger::LogError("L2C_LastPvpBattleInfo: FightInfoDef is incomplete");
    mPatience.Clear();
    if (!info) return TellItIsOver();  // the duel ended while the player was asked
    mLastDuel = info;
    Game::Get<BattleQueue>().Reset();
    if (ProcedureHelper::Present() == EProcedureType::PvpReal)
        Game::EventMgr().FireNow(ProcedureEvents::RestartCurrentProcedureArgs{});
    else
        GoTo(EProcedureType::PvpReal);
    Game::Get<BattleQueue>().Block(true);  // again, as leaving the old scene has ended the block
}

}  // namespace VurHotfixRunTime
