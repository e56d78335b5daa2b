#include "battle/fight/FightScene.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/ShowOwnPet.h"
#include "battle/playback/PlaybackNeeds.h"
#include "features/tasks/TaskEvent.h"
#include "framework/commands/ReceiveCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/FightCommands.h"
#include "startup/basics/Utility.h"
#include "ui/shared/OpenWindow.h"
#include "world/camera/CameraHelper.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

void FightScene::PreLoadRes() {
    StartCounting();
    for (const char* window : mWindows) PreLoadWindow(window);
    CountLoad(PreLoadStage());
}

engine::Task<> FightScene::PreLoadStage() {
    AddStage(mPreLoader);
    for (const char* plate : mPlates) mPreLoader.AddPreLoadRes(EABType::Misc, plate);
    return mPreLoader.StartLoad();
}

void FightScene::OnEnter(Machine& owner) {
    LoadingProcedure::OnEnter(owner);
    auto& fighting = Game::Get<FightingController>();
    fighting.isTeam = fighting.isGuide = false;  // forgets the last run, as its speed may differ from the player's own
    mSpeed = fighting.Speed();
    if (const int speed = FightMode::Of(ProcedureType()).Speed) fighting.SetSpeed(speed);

    Utility::GameObj::SetActive(CameraHelper::MaskGo, false);
    if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetPosition({});
    mCloseupMgr.Init();
    mFightingBuilder.Init(mCloseupMgr, nullptr);
    Listen<FightingEvents::FightingStartEvent>(&FightScene::ShowPet);
    Game::Get<BattleQueue>().Block(true);
    mEntering.Run(Open());
}

// Opens the scene over several frames: one for the stage, one for the main window, one for what the mode does in
// OnStage.
engine::Task<> FightScene::Open() {
    co_await engine::NextFrame();
    OpenWindow(mWindows.front());
    co_await engine::NextFrame();
    OnStage();
    auto& queue = Game::Get<BattleQueue>();
    queue.SetSceneLoaded(true);
    queue.Block(!IsReady());
    Game::Get<FightingController>().SetSceneLoaded(true);
    Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});
}

void FightScene::ShowPet() {
    if (const FightState* fight = Game::Get<FightingController>().Fight()) ShowOwnPet(fight->Attackers());
}

void FightScene::GoOn(const Msg::FightInfoDef& fight) {
    Game::Get<FightingController>().Continue(FightState(fight));
    Game::Get<BattleQueue>().SetFighting(true);
    mFightingBuilder.Resume();
}

void FightScene::EndFight() {
    ReceiveCommand<L2C_NoticeEndFightCommand>([](auto&) {});
}

void FightScene::OnUpdate(Machine&, float deltaTime) { mFightingBuilder.Update(deltaTime); }

void FightScene::OnLeave(Machine& owner, bool isShutdown) {
    auto& fighting = Game::Get<FightingController>();
    fighting.SetSceneLoaded(false);
    fighting.LeaveFight();
    mFightingBuilder.Release();
    mCloseupMgr.Release();
    mPreLoader.Release();
    // After a log-out, the next character begins with the usual speed.
    if (FightMode::Of(ProcedureType()).Speed && ReconnectHelper::IsInGame) fighting.SetSpeed(mSpeed);
    LoadingProcedure::OnLeave(owner, isShutdown);
    Game::Get<BattleQueue>().SetSceneLoaded(false);
    Game::Get<BattleQueue>().Block(false);
}

}  // namespace VurHotfixRunTime
