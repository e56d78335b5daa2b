// The scene of a farm, the player's own or a friend's.
#include "features/home/farm/FarmGameBuilder.h"
#include "features/home/farm/ManorController.h"
#include "features/tasks/TaskEvent.h"
#include "features/teams/TeamController.h"
#include "scenes/procedures/LoadingProcedure.h"
#include "ui/shared/OpenWindow.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

class ProcedureFarm final : public LoadingProcedure {
public:
    ProcedureFarm() : LoadingProcedure(EProcedureType::Farm) {}

    void PreLoadRes() override {
        StartCounting();
        PreLoadWindow("FarmBaseWnd");
        CountLoad(mFarmGameBuilder.PreLoadRes());
    }
    void OnEnter(Machine& owner) override {
        LoadingProcedure::OnEnter(owner);
        if (CameraHelper::MaskGo) CameraHelper::MaskGo->SetActive(false);
        if (CameraHelper::CameraRootGo) CameraHelper::CameraRootGo->SetLocalPosition({});
        Game::Get<ManorController>().EnterScene();
        mFarmGameBuilder.Start();
        mEntering.Run(Open());
    }
    void OnUpdate(Machine& owner, float deltaTime) override {
        if (mEntering.IsEmpty()) mFarmGameBuilder.Update(deltaTime);
    }
    void OnLeave(Machine& owner, bool isShutdown) override {
        LoadingProcedure::OnLeave(owner, isShutdown);
        mFarmGameBuilder.Release();
        Game::Get<ManorController>().ExitScene();
    }

private:
    static engine::Task<> Open() {  // opens the windows one frame after the farm
        co_await engine::NextFrame();
        OpenWindow("FarmBaseWnd");
        if (!Game::Get<TeamController>().TeamState()) OpenWindow("TeamInfoWnd");  // shows the player's team
        Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});
    }

    FarmGameBuilder mFarmGameBuilder;
};
static const RegisterProcedure<ProcedureFarm> sProcedure{EProcedureType::Farm};

}  // namespace VurHotfixRunTime
