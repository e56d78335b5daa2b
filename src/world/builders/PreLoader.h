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
    void AddUnit(uint32_t unitId);  // loads the unit's model and skeleton
    // Loads what was added since the last call. The task ends when all of it is there.
    engine::Task<> StartLoad();
    void Release();

private:
    using Key = std::pair<EABType, std::string>;
    engine::Task<> LoadOne(Key key, int frames);  // first waits so many frames: all loads at once take too long

    std::set<Key> mWanted;
    std::map<Key, engine::Task<>> mLoads;  // the load of each bundle, also a finished one
    std::vector<HeldBundle> mLoaded;
    engine::TaskScope mRunning;
};

}  // namespace VurHotfixRunTime
