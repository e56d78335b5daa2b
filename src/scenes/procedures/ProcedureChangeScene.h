#pragma once
#include "engine/Task.h"
#include "scenes/procedures/ProcedureBase.h"

struct SceneBase;

namespace VurHotfixRunTime {

class ILoadingWnd;

// Changes the scene: covers the screen, loads the scene and what its procedure needs, and enters it when the covering
// window has come to its end.
class ProcedureChangeScene final : public ProcedureBase {
public:
    ProcedureChangeScene() : ProcedureBase(EProcedureType::ChangeScene) {}
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

private:
    engine::Task<> LoadScene(std::string sceneName, int visit);
    void OnSceneLoaded();
    bool IsEverythingLoaded() const;
    void GiveUp(const std::string& why);

    const SceneBase* mCurrentLoadSceneBase = nullptr;
    const std::type_info* mNextProcedureType = nullptr;
    Machine::State* mNextProcedureInstance = nullptr;
    ILoadingWnd* mLoadingWnd = nullptr;
    bool mIsSceneLoaded = false;
    int mVisit = 0;  // number of this change; a load of an earlier one is dropped
    int mSceneLoaded = 0;
};

}  // namespace VurHotfixRunTime
