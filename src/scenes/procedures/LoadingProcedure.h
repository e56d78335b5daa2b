#pragma once
#include "engine/Task.h"
#include "scenes/procedures/ProcedureBase.h"

namespace VurHotfixRunTime {

// Base of procedures that show a scene: waits for everything that CountLoad counts before the scene is entered, and
// closes all windows when it is left.
class LoadingProcedure : public ProcedureBase, public IProcedureLoadRes {
public:
    using ProcedureBase::ProcedureBase;
    int LoadProgress() const override { return mNeedLoadResCount == 0 ? 0 : mLoadedResCount * 100 / mNeedLoadResCount; }
    void OnLeave(Machine& owner, bool isShutdown) override;

protected:
    // Forgets what an earlier visit waited for: that visit may have ended before its scene was entered.
    void StartCounting() {
        ++mVisit;
        mNeedLoadResCount = mLoadedResCount = 0;
    }
    // Counts one more load; call the returned function when it has ended. Calls for an earlier visit are ignored.
    std::function<void()> CountLoad();
    void CountLoad(engine::Task<> load) { Await(std::move(load), CountLoad()).Forget(); }
    void PreLoadWindow(const char* name);
    // Runs steps of OnEnter that take a frame each, until the scene is left.
    engine::TaskScope mEntering;

private:
    static engine::Task<> Await(engine::Task<> load, std::function<void()> loaded);
    int mNeedLoadResCount = 0;
    int mLoadedResCount = 0;
    int mVisit = 0;
};

}  // namespace VurHotfixRunTime
