#pragma once
#include <set>

#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// Loads the files that a scene or a round will need, each bundle once, and holds them until it is released. A file that
// cannot be loaded does not stop the others.
//
//   mPreLoader.AddPreLoadRes(EABType::Effect, "E_ui_level_up");
//   co_await mPreLoader.StartLoad();
class PreLoader {
public:
    void AddPreLoadRes(EABType type, std::string bundleName) { mWanted.emplace(type, std::move(bundleName)); }
    void AddUnit(uint32_t unitId);  // loads the unit's model and skeleton
    // Loads what was added since the last call. The task ends when all of that is loaded.
    engine::Task<> StartLoad();
    void Release();

private:
    using Key = std::pair<EABType, std::string>;
    engine::Task<> LoadOne(Key key, int frames);  // first waits this number of frames: all loads at once take too long

    std::set<Key> mWanted;
    std::map<Key, engine::Task<>> mLoads;  // the load of each bundle, also a finished one
    std::vector<HeldBundle> mLoaded;
    engine::TaskScope mRunning;
};

}  // namespace VurHotfixRunTime
