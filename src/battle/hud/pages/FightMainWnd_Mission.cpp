#include "battle/hud/pages/FightMainWnd_Mission.h"

#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "scenes/dungeon/camp/PveCampController.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_Mission, WindowBase>();

namespace {

constexpr int kMystery = 1, kMysteryToo = 2, kGuide = 3;  // BattleBase::levelType

PveBattleController& Run() { return Game::Get<PveBattleController>(); }
const BattleBase* Battle() { return BattleBaseManager::instance().Find(Run().BattleID()); }

// How many of what it asks for; a treasure map says that itself.
std::optional<int> Wanted(const BattleBase& battle) {
    const auto treasure = Run().MapInfo() ? Run().MapInfo()->TreasureData : nullptr;
    if (!treasure) return battle.mission.Num;
    const TreasureBase* row = TreasureBaseManager::instance().Find(Run().BattleID(), treasure->Quality);
    return row ? std::optional(row->mission.Num) : std::nullopt;
}

}  // namespace

void FightMainWnd_Mission::AfterInit() { RegisterEventClick("Button_Exit", &FightMainWnd_Mission::AskToLeave); }

void FightMainWnd_Mission::AfterShow() {
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent>(&FightMainWnd_Mission::RefreshTask);
    Listen<PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent>(&FightMainWnd_Mission::RefreshTask);
    RefreshTask();
}

void FightMainWnd_Mission::RefreshTask() {
    constexpr int kTitle = 540, kFloor = 541;
    const auto& task = Run().TaskInfo();
    const BattleBase* battle = Battle();
    if (!battle || !task) return;
    const bool isMystery = battle->levelType == kMystery || battle->levelType == kMysteryToo;
    SetText("MysteryNum",
            isMystery ? CommonHelper::Format(kFloor, task->MijingCurLevel) : CommonHelper::GetTranslate(kTitle));
    const char* const text =
        task->IsFinish ? "{0}(<color=#57c9b5>{1}/{2}</color>)" : "{0}(<color=#ce6642>{1}/{2}</color>)";
    const auto wanted = Wanted(*battle);
    SetText("MissionText", wanted ? engine::Format(text, battle->missionDesc, task->Count, *wanted) : "");
    SetActive("EffectRoot", task->IsFinish);
}

// ---- The way out

void FightMainWnd_Mission::AskToLeave() {
    constexpr int kCamping = 101;                  // MessyBase
    if (std::exchange(Run().isContinue, false)) {  // everything is settled: the player only looked around
        OpenWindow("PveInstanceFinishWnd", Run().SettleInfo());
        return Run().ReqLeaveTeam();
    }
    if (Game::Get<PveCampController>().IsCamping)
        return TipsWnd::ShowTips(CommonHelper::GetMessyBase(kCamping, "请先退出扎营！！！"));
    if (!Run().TaskInfo()) return;
    const bool isDone = Run().IsTaskFinish();
    const std::string question =
        CommonHelper::GetTranslate(isDone ? 247 : 248) + CommonHelper::GetTranslate(isDone ? 249 : 250);
    MessageBoxWnd::ShowMsgBox(EStyle::All, question, &FightMainWnd_Mission::OnConfirmLeave);
}

// What may refuse comes first: a fight that ended cannot be taken back.
void FightMainWnd_Mission::OnConfirmLeave() {
    constexpr int kFinishFirst = 681;
    const BattleBase* battle = Battle();
    const bool isDone = Run().IsTaskFinish();
    if (battle && battle->levelType == kGuide && !isDone) return TipsWnd::ShowText(kFinishFirst);
    Game::Get<FightingController>().LeaveFight();
    if (isDone && !Run().IsSettled())
        Run().ReqSettleInfo();
    else
        Run().ReqLeaveTeam();
}

}  // namespace VurHotfixRunTime
