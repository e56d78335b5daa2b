#include "features/guide/GuideController.h"

#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Node.h"
#include "engine/ui/Pointer.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideImageWnd.h"
#include "features/guide/GuideMaskWnd.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/home/BuildingWndEvent.h"
#include "features/settings/SettingController.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/GuideCommands.h"
#include "protocol/PVE.h"
#include "rules/SceneObject.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/JumpWndHelper.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kChoose = 2, kChooseBuff = 8;  // values of SceneObjectBase::ClearType

int64_t BitOf(EActionGuideType type) { return static_cast<int64_t>(uint64_t{1} << (static_cast<unsigned>(type) % 64)); }

// Leads the player into the tutorial dungeon, as long as his main task asks for it.
const Provides sStartGuidePve(Features::StartGuidePve, [] {
    auto& guide = Game::Get<GuideController>();
    if (!Game::Get<TaskController>().AsksForLesson()) return false;
    guide.ReqActionGuideDone(EActionGuideType::Instance2Start);
    guide.ReqStartGuidePve();
    return true;
});

}  // namespace

struct GuideController::Replies {
    static inline const Handlers sAll{
        OnView<L2C_RspGuidePve>{[](GuideController&, const auto&) { Logger::Log("RspStartGuidePve"); }},
        On<L2C_Guide4Guild>{[](GuideController& me, const auto& reply) {
            me.Guide4GuildState = reply.State;
            Game::EventMgr().Fire(GuildWndEvent::Guide4GuildEvent{});
        }},
    };
};

void GuideController::Init() {
    ControllerBase::Init();
    Guide4GuildState = -1;
    Listen<BuildingWndEvent::BuildingTouch>(&GuideController::OnEventClickBuilding);
    Listen<PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent>(&GuideController::OnEventSrvNoticeTriggerMapObj);
    Listen<TaskEvent::FSMcomplete>(&GuideController::OnSceneEntered);
}

void GuideController::Reset() {
    ControllerBase::Reset();
    ResetGuide();
}

// Ends the guide when a window that it needs is gone, whoever has closed the window.
void GuideController::Update(float) {
    const auto isGone = [](const WindowBase* window) { return !window->IsVisible() && !window->IsLoading(); };
    if (IsGuideing() && mWindow && (isGone(mWindow) || std::ranges::any_of(mPointsInto, isGone))) EndGuide();
}

// ---- Guides that each character sees once

bool GuideController::CheckCanDoActionGuide(EActionGuideType type) const {
    return (Game::Get<CharacterDataController>().GuideFlag() & BitOf(type)) == 0;
}

bool GuideController::CheckAndStartActionGuide(EActionGuideType type) {
    // While a guide waits for the next scene, another one would take its place.
    if (IsBetweenScenes() || !CheckCanDoActionGuide(type)) return false;
    StartGuideByType(type);
    return true;
}

void GuideController::ReqActionGuideDone(EActionGuideType type) {
    auto& character = Game::Get<CharacterDataController>();
    const int64_t flag = character.GuideFlag() | BitOf(type);
    character.SetGuideFlag(flag);
    SendCommand<C2L_SetGuideFlagCommand>([flag](auto& request) { request.GuideFlag = flag; });
}

void GuideController::StartGuideByType(EActionGuideType type, std::function<void()> finishAction) {
    ResetGuide();
    const ActionGuideBase* row = ActionGuideBaseManager::instance().Find(static_cast<int>(type));
    if (!row || row->GuideID == 0) return Logger::LogErrorFormat("找不到行为引导表:{0}", type);
    const GuideBase* first = GuideBaseManager::instance().Find(row->GuideID, 1);
    if (!first) return StartGuide(row->GuideID);  // logs the missing guide
    mCurrActionGuideType = type;
    mActionGuideFinishHandle = std::move(finishAction);
    InnerStartGuide(*first).Forget();  // comes last, for some guides end at once
}

EActionGuideType GuideController::CheckObjCanTriggerGuide(int objType, int clearType) const {
    if (IsBetweenScenes()) return EActionGuideType::None;
    const auto due = [this](bool fits, EActionGuideType type) { return fits && CheckCanDoActionGuide(type); };
    if (due(objType == ESceneObjType::InteractiveObj, EActionGuideType::MapObjNormal))
        return EActionGuideType::MapObjNormal;
    if (due(objType == ESceneObjType::Trap, EActionGuideType::MapObjTrap)) return EActionGuideType::MapObjTrap;
    if (due(clearType == kChooseBuff, EActionGuideType::NewMapObjChoose)) return EActionGuideType::NewMapObjChoose;
    if (due(clearType == kChoose, EActionGuideType::ClearChoose)) return EActionGuideType::ClearChoose;
    return EActionGuideType::None;
}

// ---- The guide that runs

void GuideController::StartGuide(int id, int step) {
    ResetGuide();
    const GuideBase* row = GuideBaseManager::instance().Find(id, step);
    if (!row) return Logger::LogErrorFormat("找不到引导配置 id -> {0} step -> {1}", id, step);
    InnerStartGuide(*row).Forget();
}

bool GuideController::OnEventTaskDone(const TaskBase* task) {
    if (!task || task->DoneGuideID == 0) return true;
    constexpr int kActionGuide = 1;
    if (task->GuideType == kActionGuide)
        return !CheckAndStartActionGuide(static_cast<EActionGuideType>(task->DoneGuideID));
    StartGuide(task->DoneGuideID);
    return false;
}

void GuideController::TryStartNextGuide() {
    TryStartNextGuide(GuideBaseManager::instance().Find(mCurrID, mCurrStep + 1));
}

void GuideController::TryStartNextGuide(const GuideBase* next) {
    if (next) return InnerStartGuide(*next).Forget();
    FinishGuide();
    Game::EventMgr().FireNow(TaskEvent::BeginDialogueEvent{});
}

void GuideController::FinishGuide() {
    if (mCurrActionGuideType != EActionGuideType::None) {
        if (const auto finish = std::exchange(mActionGuideFinishHandle, {})) finish();
        ReqActionGuideDone(mCurrActionGuideType);
    }
    ResetGuide();
}

// Ends the guide, and lets talks begin that waited for it.
void GuideController::EndGuide() {
    ResetGuide();
    Game::EventMgr().FireNow(TaskEvent::BeginDialogueEvent{});
}

void GuideController::SetSkipClickGo(engine::Node* skipGo, engine::Node* nextGo) {
    mSkipGo = skipGo;
    mNextGo = nextGo;
}

// Ends the guide, which then counts as done.
void GuideController::SkipGuide() {
    constexpr int kTip = SettingController::SkipGuide;
    if (Game::Get<SettingController>().TipState(kTip))
        ConfirmBoxWnd::ShowConFirmBox(CommonHelper::GetTranslate(12166), kTip, {}, {}, EStyle::All,
                                      CommonHelper::GetTranslate(12167));
    const EActionGuideType skipped = mCurrActionGuideType;
    if (skipped != EActionGuideType::None) ReqActionGuideDone(skipped);
    ResetGuide();
    Game::EventMgr().FireNow(TaskEvent::GuideSkipEvent{static_cast<int>(skipped)});
}

void GuideController::ResetGuide() {
    mWindow = nullptr;
    if (std::exchange(mStep, nullptr)) Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{false});
    mSkipGo = mNextGo = mClickGo = mDragSrcGo = mDragDstGo = nullptr;
    mMapObjID.reset();
    ClearFilters();
    mCurrActionGuideType = EActionGuideType::None;
    mActionGuideFinishHandle = {};
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Guide);
    GuideImageWnd::CloseStep();
}

// ---- What the player may touch during a guide: the buttons that skip and go on, and what the step waits for.
// Questions may always be answered (PointerListener).

bool GuideController::OnClickHandle(const engine::PointerEvent& event) {
    if (!event.pressed || event.pressed != mClickGo) return OnClickFailEverHandle(event);
    mWindow = nullptr;  // the click may close this window without ending the guide
    if (GuideBaseManager::instance().Find(mCurrID, mCurrStep + 1)) {
        GoOnAfterClick().Forget();
    } else {  // ends the guide and begins waiting talks before the click, which may start another guide
        FinishGuide();
        Game::EventMgr().Fire(TaskEvent::BeginDialogueEvent{});
    }
    return true;
}

// Starts the next step after the click, which may open what the step needs.
engine::Task<> GuideController::GoOnAfterClick() {
    const Step step = mStep;
    co_await engine::EndOfFrame();
    if (!step.expired()) TryStartNextGuide();
}

bool GuideController::OnClickFailEverHandle(const engine::PointerEvent& event) {
    if (!event.pressed) return false;
    if (event.pressed == mSkipGo) SkipGuide();
    return event.pressed == mNextGo;
}

bool GuideController::OnDraging(const engine::PointerEvent& event) const {
    return event.dragged && event.dragged == mDragSrcGo;
}

bool GuideController::OnDragEnd(const engine::PointerEvent& event) {
    if (!OnDraging(event)) return false;
    if (mDragDstGo && event.over && event.over->IsBelow(mDragDstGo)) TryStartNextGuide();
    return true;
}

void GuideController::ClearFilters() {
    PointerListener::ClickListenerHandle = {};
    DragListener::BeginDragListenerHandle = {};
    DragListener::DragingListenerHandle = {};
    DragListener::EndDragListenerHandle = {};
}

void GuideController::OnEventClickBuilding(const BuildingWndEvent::BuildingTouch& event) {
    if (event.BuildingObj && event.BuildingObj == mClickGo) TryStartNextGuide();
}

void GuideController::OnEventSrvNoticeTriggerMapObj(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event) {
    if (IsGuideing() && event.Data->MapObjectID == mMapObjID) TryStartNextGuide();
}

// ---- Guides that need the server

void GuideController::ReqStartGuidePve() { SendCommand<C2L_ReqGuidePveCommand>(); }

void GuideController::ReqGuide4Guild(bool isUpdate) {
    if (Guide4GuildState >= 1 && !isUpdate) return Game::EventMgr().Fire(GuildWndEvent::Guide4GuildEvent{});
    SendCommand<C2L_Guide4GuildCommand>([isUpdate](auto& request) { request.IsUpdate = isUpdate; });
}

}  // namespace VurHotfixRunTime
