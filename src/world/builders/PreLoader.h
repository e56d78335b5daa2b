#pragma once
#include "engine/Task.h"
#include "framework/ResourcesManager.h"

namespace VurHotfixRunTime {

// Loads the bundles that a scene needs, tells once when the last has come, and gives them all back with the scene.
class PreLoader {
public:
    ~PreLoader() { Release(); }
    void AddPreLoadRes(EABType type, std::string bundleName) { mWanted.emplace_back(type, std::move(bundleName)); }
    void StartLoad(std::function<void()> loaded);
    void Release();

private:
    struct Load;
    static engine::Task<> LoadOne(std::shared_ptr<Load> load, EABType type, std::string name);

    std::vector<std::pair<EABType, std::string>> mWanted;
    std::vector<std::shared_ptr<Load>> mLoads;  // each start's; only the last one tells
};

}  // namespace VurHotfixRunTime
