#pragma once
#include "startup/basics/Singleton.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/update/UpdaterBase.h"

namespace VurBaseFramework {

class ResUpdater;

// Runs the updaters one after the other and shows the player how it goes. What fails waits for the player's retry.
class UpdaterManager : public Singleton<UpdaterManager> {
public:
    // Runs all updaters, then calls finished(true). After an error the player retries: it never gets false.
    void StartUpdate(std::function<void(bool succeed)> finished);
    void Update();
    // The file list that the resource updater left.
    const ResourcesSystem::ResList& ResInfoDict() const { return mResInfoDict; }
    const std::string& CodeData() const { return mCodeData; }
    // Drops a running update with its downloads.
    void Reset();

private:
    engine::Task<> InnerStart();
    engine::Task<> UpdateAll();
    engine::Task<> UpdateCode();
    template <class T>
    T& Begin();
    void ShowProgressOf(ResUpdater& updater);
    void RemoveOldFiles() const;
    void OnUpdateFail();
    void ForceUpdateClient();

    std::function<void(bool)> mFinishHandle;
    std::vector<std::unique_ptr<UpdaterBase>> mUpdaters;  // the updaters of this start; the last runs or has finished
    ResourcesSystem::ResList mResInfoDict;
    std::string mCodeData;
};

}  // namespace VurBaseFramework
