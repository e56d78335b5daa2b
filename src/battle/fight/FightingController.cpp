#include "battle/fight/FightingController.h"

#include "battle/fight/BattleQueue.h"
#include "battle/hud/tips/FightTipsWnd.h"
#include "engine/Log.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/FightCommands.h"
#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

struct FightingController::Replies {
    static inline const Handlers sAll{
        On<L2C_NoticeStartFightCommand>{[](FightingController& me, const auto& notice) { me.Start(notice.FightInfo); }},
        On<L2C_NoticeRoundReportCommand>{
            [](FightingController& me, const auto& notice) { me.PlayRound(notice.RoundReport); }},
        On<L2C_NoticeEndFightCommand>{
            [](FightingController& me, const std::shared_ptr<Msg::L2C_NoticeEndFight>& notice) {
                Game::EventMgr().FireNow(FightingCtrlEvents::NoticeEndFightEvent{notice});
                Game::Get<BattleQueue>().AtEnd([&me] { me.Finish(); });
            }},
        On<L2C_NoticeOperationCommand>{
            [](FightingController&, const std::shared_ptr<Msg::L2C_ChoseOperationNotify>& notice) {
                Game::EventMgr().FireNow(FightingCtrlEvents::NoticeOperedEvent{notice});
            }},
        // What the server refuses it chooses itself.
        On<L2C_ChoseOperationResultCommand>{
            [](FightingController&, const auto&) {},
            [](FightingController& me, const auto&) { me.ReqAutoChoose(); },
        },
        On<L2C_AutoChooseResultCommand>{[](FightingController&, const auto&) {}},
    };
};

void FightingController::Init() {
    ControllerBase::Init();
    Listen<FightingCtrlEvents::NoticeRoleChange>(&FightingController::OnRoleChange);
}

void FightingController::Reset() {
    ControllerBase::Reset();
    mFight.reset();
    mAfterFight.clear();
    mIsLastRound = isTeam = false;
    mSpeed = 1;
}

void FightingController::OnRoleChange(const FightingCtrlEvents::NoticeRoleChange& event) { mCurRole = event.UUID; }

int FightingController::DiplaySpeed() const { return Speed() == 3 ? 4 : Speed(); }

// ---- The course of a fight

void FightingController::Start(const std::shared_ptr<Msg::FightInfoDef>& info) {
    cache = info ? info : std::make_shared<Msg::FightInfoDef>();
    Continue(FightState(*cache));
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeStartFightEvent{cache});
    for (const auto& unit : mFight->Attackers())
        Game::EventMgr().FireNow(FightingCtrlEvents::UpdateOwnerSkillInfo{unit->Uuid, unit->Skill});
    Game::Get<BattleQueue>().AtEnd([] { Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{}); });
}

void FightingController::Continue(const FightState& fight) {
    mFight = fight;
    mIsLastRound = false;
    mTimeToEnd = 0;
}

// A round is over when nobody shows it any more, in whatever way that ended: only then the state follows.
void FightingController::PlayRound(const std::shared_ptr<Msg::RoundReport>& report) {
    if (!report || !mFight) return;
    mIsLastRound = report->FightEndFlag == 1;
    for (const auto& info : report->CdInfos) {
        if (!info) continue;
        mFight->UpdateSkills(*info);
        Game::EventMgr().FireNow(FightingCtrlEvents::UpdateOwnerSkillInfo{info->OwnerUUID, info->Info});
    }
    auto& queue = Game::Get<BattleQueue>();
    queue.AtEnd([this, report] {
        if (mFight) mFight->Settle(*report);
    });
    // What stands open makes room, but for what is said of the fight itself.
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Normal);
    FightTipsWnd::HideAt(FightTipsWnd::EPos::FightTips);
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoundReportEvent{report});
    queue.AtEnd([this] {
        if (!mFight) return;
        Game::EventMgr().FireNow(FightingEvents::RoundRptFinishEvent{});
        constexpr float kPatience = 5;  // seconds
        if (mIsLastRound) mTimeToEnd = kPatience;
    });
}

// The server says when a fight is over, as a rule.
void FightingController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    if (mFight && mTimeToEnd > 0 && (mTimeToEnd -= deltaTime) <= 0) LeaveFight();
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
    for (const auto& action : std::exchange(mAfterFight, {})) engine::Guarded("what waited for the fight", action);
}

void FightingController::AfterFight(std::function<void()> action) {
    if (!mFight) return action();
    mAfterFight.push_back(std::move(action));
}

// ---- Choices

void FightingController::ReqChooseSkill(uint32_t skillID, const std::vector<int64_t>& targets, int64_t dstId) {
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
    SendCommand<C2L_ChoseOperationCommand>([&](auto& request) {
        request.OperInfo = std::make_shared<Msg::ChooseOperDef>();
        request.OperInfo->OperType = Msg::EOperType::Item;
        request.OperInfo->ItemOper = std::make_shared<Msg::ItemOper>();
        request.OperInfo->ItemOper->Slot = slot;
        request.OperInfo->ItemOper->Target = target;
        request.OperInfo->DstId = dstId;
    });
}

void FightingController::ReqAutoChoose() { SendCommand<C2L_AutoChooseCommand>(); }

// ---- Line-ups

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
