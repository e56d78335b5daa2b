#include "scenes/procedures/ProcedureHouse.h"

#include "battle/run/PveBattleController.h"
#include "battle/run/ReenterPveController.h"
#include "features/character/CharacterDataController.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "login/SystemDataAcquisitionController.h"
#include "scenes/town/TownHub.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {
const RegisterProcedure<ProcedureHouse> sProcedure{EProcedureType::House};
}

void ProcedureHouse::PreLoadRes() {
    StartCounting();
    Game::Get<SystemDataAcquisitionController>().ReqAcquisition(CountLoad());
    for (const char* window : {"MainWnd", "DungeonWnd_Map", "TeamMessageWnd"}) PreLoadWindow(window);
    CountLoad(mHouseGameBuilder.PreLoadRes());
}

// Shows the buildings. The hub, the features that start with it and the player's character follow in the next frames:
// all in one frame would take too long.
void ProcedureHouse::OnEnter(Machine& owner) {
    LoadingProcedure::OnEnter(owner);
    mHouseGameBuilder.Start();
    if (CameraHelper::MaskGo) CameraHelper::MaskGo->SetActive(false);
    if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetLocalPosition({});
    Game::Get<CharacterDataController>().IsInMainScene = true;
    Game::Get<PveBattleController>().Reset();
    mFrames = 0;
}

void ProcedureHouse::OpenHub() {
    Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});  // comes first: talks wait for a guide that begins here
    Game::Get<TaskController>().AutoTask();
    OpenWindow("MainWnd");
    Game::Get<ReenterPveController>().ReqIsInPveBattle();
}

void ProcedureHouse::OnUpdate(Machine& owner, float deltaTime) {
    const int frame = mFrames++;
    if (frame == 0) return OpenHub();
    if (frame == 1) return;
    mHouseGameBuilder.Update(deltaTime);
    TownHub::Update();
}

void ProcedureHouse::OnLeave(Machine& owner, bool isShutdown) {
    LoadingProcedure::OnLeave(owner, isShutdown);
    mHouseGameBuilder.Release();
    Game::Get<CharacterDataController>().IsInMainScene = false;
}

}  // namespace VurHotfixRunTime
