#include "scenes/procedures/LoadingProcedure.h"

#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

std::function<void()> LoadingProcedure::CountLoad() {
    ++mNeedLoadResCount;
    return [this, visit = mVisit] {
        if (visit == mVisit) ++mLoadedResCount;
    };
}

engine::Task<> LoadingProcedure::Await(engine::Task<> load, std::function<void()> loaded) {
    co_await load;
    loaded();
}

void LoadingProcedure::PreLoadWindow(const char* name) {
    if (WindowBase* window = Game::WindowsMgr().CreateWindowByName(name)) window->PreLoad(CountLoad());
}

void LoadingProcedure::OnLeave(Machine& owner, bool isShutdown) {
    mEntering.Clear();
    ProcedureBase::OnLeave(owner, isShutdown);
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
}

}  // namespace VurHotfixRunTime
