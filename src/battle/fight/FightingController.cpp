#include "battle/fight/FightingController.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightMode.h"
#include "battle/run/PveBattleController.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/FightCommands.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

constexpr float kTimeToEnd = 5;  // longest wait in seconds between a fight's last round and its end message
constexpr float kPatience = 5;   // seconds to wait for the answer to a choice

struct FightingController::Replies {
    static inline const Handlers sAll{
        On<L2C_NoticeStartFightCommand>{[](FightingController& me, const auto& notice) { me.Start(notice.FightInfo); }},
        On<L2C_NoticeRoundReportCommand>{
            [](FightingController& me, const auto& notice) { me.PlayRound(notice.RoundReport); }},
        On<L2C_NoticeEndFightCommand>{
            [](FightingController& me, const std::shared_ptr<Msg::L2C_NoticeEndFight>& notice) { me.End(notice); }},
        On<L2C_NoticeOperationCommand>{
            [](FightingController&, const std::shared_ptr<Msg::L2C_ChoseOperationNotify>& notice) {
                Game::EventMgr().FireNow(FightingCtrlEvents::NoticeOperedEvent{notice});
            }},
        // Asks the server to choose when it refuses a choice.
        On<L2C_ChoseOperationResultCommand>{
            [](FightingController&, const auto&) {},
            [](FightingController& me, const auto&) { me.ReqAutoChoose(); },
        },
        OnView<L2C_AutoChooseResultCommand>{[](FightingController& me, const auto&) { me.mNextChoice = 0; }},
    };
};

void FightingController::Init() {
    ControllerBase::Init();
    Listen<FightingCtrlEvents::NoticeRoleChange>(&FightingController::OnRoleChange);
    Listen<FightingEvents::FightingStartEvent>(&FightingController::RequestChoiceSoon);
    Listen<FightingEvents::RoundRptFinishEvent>(&FightingController::RequestChoiceSoon);
}

void FightingController::Reset() {
    ControllerBase::Reset();
    mFight.reset();
    mAfterFight.clear();
    mIsLastRound = isTeam = mIsRoundShown = false;
    if (!ReconnectHelper::IsInGame) mSpeed = 1;  // a player who comes back after a lost connection keeps his speed
    mResult = nullptr;
    mSetMode = mByHand = Msg::SetModeType::SemiManual;
}

void FightingController::OnRoleChange(const FightingCtrlEvents::NoticeRoleChange& event) { mCurRole = event.UUID; }

int FightingController::DiplaySpeed() const { return Speed() == 3 ? 4 : Speed(); }

// ---- The course of a fight

void FightingController::Start(const std::shared_ptr<Msg::FightInfoDef>& info) {
    if (Game::Get<PveBattleController>().StaysOutOfFight()) return;
    cache = info ? info : std::make_shared<Msg::FightInfoDef>();
    Continue(FightState(*cache));
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeStartFightEvent{cache});
    for (const auto& unit : mFight->Attackers())
        Game::EventMgr().FireNow(FightingCtrlEvents::UpdateOwnerSkillInfo{unit->Uuid, unit->Skill});
    Game::Get<BattleQueue>().AfterCommand([this] {
        if (mFight) Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
    });
}

void FightingController::Continue(const FightState& fight) {
    mFight = fight;
    mIsLastRound = mIsRoundShown = mHasEnded = false;
    mTimeToEnd = 0;
}

// Starts to show a round. When that has ended, even by a failure, the round's results enter the fight's state.
void FightingController::PlayRound(const std::shared_ptr<Msg::RoundReport>& report) {
    if (!report || !mFight) return;
    mIsLastRound = report->FightEndFlag == 1;
    mIsRoundShown = true;
    mTimeToEnd = 0;
    mNextChoice = 0;
    for (const auto& info : report->CdInfos) {
        if (!info) continue;
        mFight->UpdateSkills(*info);
        Game::EventMgr().FireNow(FightingCtrlEvents::UpdateOwnerSkillInfo{info->OwnerUUID, info->Info});
    }
    auto& queue = Game::Get<BattleQueue>();
    queue.AfterCommand([this, report] {
        if (mFight) mFight->ApplyReport(*report);
    });
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);  // open windows would hide the round
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoundReportEvent{report});
    queue.AfterCommand([this] {
        mIsRoundShown = false;
        if (!mFight) return;
        Game::EventMgr().FireNow(FightingEvents::RoundRptFinishEvent{});
        if (mHasEnded && Game::Get<BattleQueue>().RoundsWaiting() == 0) return LeaveFight();
        if (mIsLastRound) mTimeToEnd = kTimeToEnd;
    });
}

void FightingController::End(const std::shared_ptr<Msg::L2C_NoticeEndFight>& notice) {
    if (mFight && !mIsLastRound && FightMode::Of(ProcedureHelper::Present()).EndsEarly) {
        if (!std::exchange(mHasEnded, true)) mTimeToEnd = kTimeToEnd;
        return;
    }
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeEndFightEvent{notice});
    Game::Get<BattleQueue>().AfterCommand([this] { Finish(); });
}

// Ends a fight if the server hasn't sent its end in time. Asks the server to choose when the planned moment has come.
void FightingController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    if (mFight && mTimeToEnd > 0 && (mTimeToEnd -= deltaTime) <= 0) LeaveFight();
    if (mNextChoice == 0 || engine::Time::UnscaledNow() < mNextChoice || IsChoiceOpen()) return;
    mNextChoice = 0;
    if (mFight) ReqAutoChoose();
}

void FightingController::SetLeader(int64_t uuid) {
    if (mFight) mFight->SetLeader(uuid);
}

void FightingController::LeaveFight() {
    if (!mFight) return;
    Game::Get<BattleQueue>().SetFighting(false);
    Game::EventMgr().FireNow(FightingCtrlEvents::ForeExitEvent{});
    Finish();
}

void FightingController::Finish() {
    if (!mFight) return;
    mFight.reset();
    Game::EventMgr().FireNow(FightingEvents::FightingFinishEvent{});
    for (const auto& action : std::exchange(mAfterFight, {})) engine::RunGuarded("what waited for the fight", action);
    TryShowResult();
}

void FightingController::AfterFight(std::function<void()> action) {
    if (!mFight) return action();
    mAfterFight.push_back(std::move(action));
}

// ---- The result of a fight

void FightingController::ShowResult(EProcedureType mode, std::function<void()> show) {
    if (ProcedureHelper::Present() != mode) return;
    mResult = std::move(show);
    TryShowResult();
}

void FightingController::SetSceneLoaded(bool isLoaded) {
    mHasScene = isLoaded;
    if (!isLoaded) mResult = nullptr;
    TryShowResult();
}

void FightingController::TryShowResult() {
    if (!mHasScene || mFight) return;
    if (const auto show = std::exchange(mResult, nullptr)) show();
}

// ---- The mode: who decides in fights

void FightingController::TakeMode(EProcedureType taker, Msg::SetModeType mode,
                                  std::function<void(Msg::SetModeType)> tell) {
    mModeTaker = taker;
    mTellMode = std::move(tell);
    SetMode(mode);
}

void FightingController::LeaveMode(EProcedureType taker) {
    if (mModeTaker != taker) return;  // another window has taken over the mode
    mModeTaker = {};
    mTellMode = nullptr;
    mSetMode = mByHand = Msg::SetModeType::SemiManual;
}

void FightingController::SetMode(Msg::SetModeType mode) {
    if (mTellMode) mTellMode(mode);
    ApplyMode(mode);
}

void FightingController::SetModeByHand(Msg::SetModeType mode) {
    mByHand = mode;
    if (mSetMode != Msg::SetModeType::Hosting) SetMode(mode);
}

void FightingController::OnSetMode(EProcedureType taker, Msg::SetModeType mode) {
    if (mModeTaker == taker) ApplyMode(mode);
}

void FightingController::ApplyMode(Msg::SetModeType mode) {
    if (mode != Msg::SetModeType::Hosting) mByHand = mode;
    if (std::exchange(mSetMode, mode) == mode) return;
    RequestChoiceSoon();
    Game::EventMgr().FireNow(FightingCtrlEvents::SetModeChange{mode});
}

// While the server decides (hosting) and no round is shown, plans to ask it for a choice in half a second.
void FightingController::RequestChoiceSoon() {
    constexpr double kTimeToThink = 0.5;
    const bool isHosting = mSetMode == Msg::SetModeType::Hosting;
    const bool isWaiting = isHosting && mFight && !mIsLastRound && !mIsRoundShown;
    mNextChoice = isWaiting ? engine::Time::UnscaledNow() + kTimeToThink : 0;
}

// ---- Requests that choose for a unit

void FightingController::ReqChooseSkill(uint32_t skillID, const std::vector<int64_t>& targets, int64_t dstId) {
    mChoosing.Begin(kPatience);
    SendCommand<C2L_ChoseOperationCommand>([&](auto& request) {
        request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
        request.OperInfo->OperType = Msg::EOperType::Skill;
        request.OperInfo->SkillOper = std::make_shared<Msg::SkillOper>();
        request.OperInfo->SkillOper->SkillID = skillID;
        request.OperInfo->SkillOper->Targets = targets;
        request.OperInfo->DstId = dstId;
    });
}

void FightingController::ReqChooseItem(int slot, int64_t target, int64_t dstId) {
    mChoosing.Begin(kPatience);
    SendCommand<C2L_ChoseOperationCommand>([&](auto& request) {
        request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
        request.OperInfo->OperType = Msg::EOperType::Item;
        request.OperInfo->ItemOper = std::make_shared<Msg::ItemOper>();
        request.OperInfo->ItemOper->Slot = slot;
        request.OperInfo->ItemOper->Target = target;
        request.OperInfo->DstId = dstId;
    });
}

// Asks the server to choose, and repeats that until the round comes, as an answer may be lost. Waits while an earlier
// choice is unanswered: its round may be on the way, and this request would then decide the next round.
void FightingController::ReqAutoChoose() {
    const bool isOpen = IsChoiceOpen();
    if (!isOpen) {
        mChoosing.Begin(kPatience);
        SendCommand<C2L_AutoChooseCommand>();
    }
    if (mFight && !mIsLastRound && !mIsRoundShown) mNextChoice = engine::Time::UnscaledNow() + (isOpen ? 0 : kPatience);
}

// ---- Strength of line-ups

float FightingController::GetTeamnFightingVal(const std::vector<int64_t>& team) {
    float value = 0;
    for (const int64_t id : team) value += GetFightingValByTeamId(id);
    return value;
}

float FightingController::GetFightingValByTeamId(int64_t id) {
    const auto& character = Game::Get<CharacterDataController>();
    if (id == 0) return 0;
    if (id == 1 || id == character.UUID()) return static_cast<float>(character.FightVal());
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(id);
    return follower ? static_cast<float>(follower->FightVal()) : 0;
}

}  // namespace VurHotfixRunTime
