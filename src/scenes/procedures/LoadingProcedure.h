#pragma once
#include "engine/Task.h"
#include "scenes/procedures/ProcedureBase.h"

namespace VurHotfixRunTime {

// Base of the scenes' procedures: loads the main window and whatever else Need counts before the scene is entered, and
// closes every window when it is left.
class LoadingProcedure : public ProcedureBase, public IProcedureLoadRes {
public:
    using ProcedureBase::ProcedureBase;
    int LoadProgress() const override { return mNeedLoadResCount == 0 ? 0 : mLoadedResCount * 100 / mNeedLoadResCount; }
    void OnLeave(Machine& owner, bool isShutdown) override;

protected:
    // Begins to count for a new visit; the last one may have ended before its scene was entered.
    void StartCounting() {
        ++mVisit;
        mNeedLoadResCount = mLoadedResCount = 0;
    }
    // Adds one more thing to wait for; call what it returns when it is there. Calls for an earlier visit are ignored.
    std::function<void()> Need();
    void Need(engine::Task<> load) { Await(std::move(load), Need()).Forget(); }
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
