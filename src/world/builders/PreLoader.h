#pragma once
#include <set>

#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// Loads what a scene or a round will need and holds it until it is released, each bundle once. What cannot be loaded
// does not stop the rest.
//
//   mPreLoader.AddPreLoadRes(EABType::Effect, "E_ui_level_up");
//   co_await mPreLoader.StartLoad();
class PreLoader {
public:
    void AddPreLoadRes(EABType type, std::string bundleName) { mWanted.emplace(type, std::move(bundleName)); }
    void AddUnit(uint32_t unitId);  // its model and its skeleton
    // What was added since the last start. Ends when all of it is there.
    engine::Task<> StartLoad();
    void Release();

private:
    using Key = std::pair<EABType, std::string>;
    engine::Task<> LoadOne(Key key, int frames);  // after so many: to begin all at once takes too long

    std::set<Key> mWanted;
    std::map<Key, engine::Task<>> mLoads;  // each bundle's, also when it is over
    std::vector<HeldBundle> mLoaded;
    engine::TaskScope mRunning;
};

}  // namespace VurHotfixRunTime
