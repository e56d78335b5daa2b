#include "battle/hud/pages/FightMainWnd_Mission.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/RunAim.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_Mission, WindowBase>();

namespace {

constexpr int kFinishFirst = 681;  // id of a text

PveBattleController& Run() { return Game::Get<PveBattleController>(); }

// Returns true in the tutorial dungeon until its aim is met: the player can't leave before.
bool IsHeldHere() {
    const BattleBase* battle = BattleBaseManager::instance().Find(Run().BattleID());
    return battle && battle->levelType == BattleBase::Guide && !Run().IsTaskFinish();
}

}  // namespace

void FightMainWnd_Mission::AfterInit() {
    RegisterEventClick("Button_Exit", [this] { AskToLeave(); });
}

void FightMainWnd_Mission::AfterShow() {
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent>(&FightMainWnd_Mission::RefreshTask);
    Listen<PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent>(&FightMainWnd_Mission::RefreshTask);
    Listen<PveBattleCtrlEvents::SettledEvent>(&FightMainWnd_Mission::EndQuestion);
    RefreshTask();
}

void FightMainWnd_Mission::RefreshTask() {
    const auto aim = RunAim::Now();
    if (!aim) return;
    SetText("MysteryNum", aim->title);
    SetText("MissionText", aim->text);
    SetActive("EffectRoot", Run().IsTaskFinish());
}

// ---- Leaving the run

void FightMainWnd_Mission::AskToLeave() {
    constexpr int kCamping = 101;  // row of MessyBase
    // Leaves without a question if the run was already settled and the player has gone on playing.
    if (Run().isContinue) return Run().SettleAndLeave();
    if (Game::Get<PveCampController>().IsCamping)
        return TipsWnd::ShowTips(CommonHelper::GetMessyBase(kCamping, "请先退出扎营！！！"));
    if (!Run().TaskInfo()) return;
    if (IsHeldHere()) return TipsWnd::ShowText(kFinishFirst);
    const bool isDone = Run().IsTaskFinish();
    const std::string question =
        CommonHelper::GetTranslate(isDone ? 247 : 248) + CommonHelper::GetTranslate(isDone ? 249 : 250);
    mQuestion = HoldQuestion(question, &FightMainWnd_Mission::OnConfirmLeave);
}

// Leaves the run if that is allowed. Checks this before ending a fight, as an ended fight can't go on.
void FightMainWnd_Mission::OnConfirmLeave() {
    if (IsHeldHere()) return TipsWnd::ShowText(kFinishFirst);
    const bool isDone = Run().IsTaskFinish();
    const bool isToSettle = isDone && !Run().IsSettled();
    // After a settlement, or in a fight once the aim is met, leaves the run without asking whether to play on.
    if (Run().SettleInfo() || (isToSettle && Run().IsFighting())) return Run().SettleAndLeave();
    isToSettle ? Run().ReqSettleInfo() : Run().ReqLeaveTeam();
}

}  // namespace VurHotfixRunTime
