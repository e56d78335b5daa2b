#include "features/stories/StoryController.h"

#include "battle/fight/FightingController.h"
#include "battle/run/PveBattleController.h"
#include "features/guide/GuideController.h"
#include "features/stories/TalkWnd.h"
#include "features/tasks/TaskController.h"
#include "protocol/Units.h"
#include "rules/ItemPairs.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kFirstTalk = 1003, kFirstGuide = 113;

using Talk = TaskBase::Talk;

const Talk* TalkOf(const TaskBase* task, TalkType type) {
    if (!task) return nullptr;
    const auto& talks = task->npc.talk;
    const auto found = std::ranges::find(talks, static_cast<int>(type), &Talk::type);
    return found == talks.end() ? nullptr : &*found;
}

// Stops the countdown for the player's choice in a fight while he talks.
void HoldCountdown(bool isHeld) { Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{isHeld}); }

// Returns the main task's talk, if the task asks for the battle that is under way.
const Talk* TalkHere(TalkType type) {
    const TaskInfoPtr task = Game::Get<TaskController>().GetMissionTaskInfo(0);
    if (!task || task->mTaskState == TaskState::Fulfil) return nullptr;
    const Talk* talk = TalkOf(task->mTaskBase, type);
    return talk && talk->id == Game::Get<PveBattleController>().BattleID() ? talk : nullptr;
}

// Reads a talk such as "1-32004,4001-32005": speakers and texts.
std::vector<TalkId> ReadPages(int messyId) {
    std::vector<TalkId> pages;
    for (const auto& [unit, text] : ParsePairs(CommonHelper::GetMessyBase(messyId)))
        pages.push_back({static_cast<int>(unit), static_cast<int>(text)});
    return pages;
}

}  // namespace

void StoryController::Init() {
    ControllerBase::Init();
    Listen<TaskEvent::TaskTalkEvent>(&StoryController::OnTalkEvent);
    Listen<TaskEvent::BeginDialogueEvent>(&StoryController::BeginDialogue);
    Listen<TaskEvent::GuideSkipEvent>(&StoryController::BeginDialogue);
    Listen<TaskEvent::TalkEndEvent>(&StoryController::OnTalkEnd);
}

void StoryController::Reset() {
    ControllerBase::Reset();
    SelfMotion = mIsGuideNext = false;
    mTaskTalkEvents.clear();
    mTalk.reset();
}

void StoryController::OnTalkEvent(const TaskEvent::TaskTalkEvent& event) {
    mTaskTalkEvents.push_back(event);
    if (Game::Get<GuideController>().IsGuideing()) return Logger::LogError("引导阻挡对话");
    BeginDialogue();
}

// Begins the next waiting talk, unless a talk is under way. Ends a talk without words at once.
void StoryController::BeginDialogue() {
    if (mTalk || mTaskTalkEvents.empty() || Game::Get<GuideController>().IsGuideing()) return;
    mTalk = std::move(mTaskTalkEvents.front());
    mTaskTalkEvents.pop_front();
    if (mTalk->TalkType == TalkType::EncounterMonster) HoldCountdown(true);
    const std::vector<TalkId> pages = PagesOf(*mTalk);
    if (pages.empty()) return OnTalkEnd();
    Game::WindowsMgr().ShowWindow<TalkWnd>(pages);
}

std::vector<TalkId> StoryController::PagesOf(const TaskEvent::TaskTalkEvent& talk) const {
    std::vector<TalkId> pages;
    switch (talk.TalkType) {
        case TalkType::Direct:
            if (const Talk* entry = TalkOf(talk.TaskBase, TalkType::Direct))
                return ReadPages(entry->ObjectId != 0 ? entry->ObjectId : entry->id);
            break;
        case TalkType::TaskFinish:
            if (const Talk* entry = TalkOf(talk.TaskBase, TalkType::TaskFinish)) return ReadPages(entry->id);
            break;
        case TalkType::EncounterMonster: return ReadPages(talk.TalkID);
        case TalkType::Triggered:
            if (talk.ChooseBase)
                for (const auto& page : talk.ChooseBase->dialogue.dialogue) pages.push_back({page.UnitId, page.TalkId});
            break;
    }
    return pages;
}

void StoryController::OnTalkEnd() {
    const auto talk = std::exchange(mTalk, std::nullopt);
    if (!talk) return;
    if (talk->TalkType == TalkType::TaskFinish && talk->TaskBase)
        Game::Get<TaskController>().ReqTaskSubmit(*talk->TaskBase, false);
    if (talk->TalkType == TalkType::EncounterMonster) HoldCountdown(false);
    if (talk->TalkType == TalkType::Triggered && talk->Invoking) talk->Invoking();
    if (std::exchange(mIsGuideNext, false)) Game::Get<GuideController>().StartGuide(kFirstGuide);
    BeginDialogue();
}

void StoryController::DropObjectTalks() {
    const auto isOfThing = [](const auto& talk) { return talk.TalkType == TalkType::Triggered; };
    std::erase_if(mTaskTalkEvents, isOfThing);
    if (!mTalk || !isOfThing(*mTalk)) return;
    mTalk->Invoking = nullptr;
    Game::WindowsMgr().CloseWindow<TalkWnd>();
}

// ---- Talks of the main task

void StoryController::FightTalk(bool isReEnter) {
    const Talk* talk = isReEnter ? nullptr : TalkHere(TalkType::Direct);
    if (!talk) return;
    mIsGuideNext = talk->ObjectId == kFirstTalk;
    const TaskBase* task = Game::Get<TaskController>().GetMissionTaskInfo(0)->mTaskBase;
    Game::EventMgr().Fire(TaskEvent::TaskTalkEvent{.TalkType = TalkType::Direct, .TaskBase = task});
}

void StoryController::EnterTheCopy(bool state) {
    const Talk* talk = state ? TalkHere(TalkType::EncounterMonster) : nullptr;
    FightMonsterID = talk ? talk->ObjectId : 0;
    FightTalkID = talk ? talk->talkId : 0;
}

void StoryController::CheckFightTalk(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& defenders) {
    const auto isHe = [this](const auto& unit) { return static_cast<int>(unit->UnitId) == FightMonsterID; };
    if (SelfMotion || FightMonsterID == 0 || std::ranges::none_of(defenders, isHe)) return;
    Game::EventMgr().Fire(
        TaskEvent::TaskTalkEvent{.TalkType = TalkType::EncounterMonster, .TalkID = std::exchange(FightTalkID, 0)});
    FightMonsterID = 0;
    Game::Get<FightingController>().SetMode(Msg::SetModeType::SemiManual);
}

}  // namespace VurHotfixRunTime
