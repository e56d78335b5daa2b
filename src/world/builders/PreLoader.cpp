#include "world/builders/PreLoader.h"

#include "startup/log/Logger.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

void PreLoader::AddUnit(uint32_t unitId) {
    const std::string name = Unit::GetBundleName(unitId);
    AddPreLoadRes(EABType::Unit, name);
    AddPreLoadRes(EABType::UnitSkeletonInfo, name);
}

engine::Task<> PreLoader::StartLoad() {
    constexpr int kInAFrame = 16;
    int started = 0;
    std::vector<engine::Task<>> loads;
    for (const Key& key : std::exchange(mWanted, {})) {
        auto load = mLoads.find(key);
        if (load == mLoads.end()) {
            load = mLoads.emplace(key, LoadOne(key, started++ / kInAFrame)).first;
            mRunning.Run(load->second);
        }
        loads.push_back(load->second);
    }
    for (const auto& load : loads) co_await load;
}

engine::Task<> PreLoader::LoadOne(Key key, int frames) {
    while (frames-- > 0) co_await engine::NextFrame();
    try {
        HeldBundle bundle = co_await HeldBundle::Load(key.first, key.second);
        mLoaded.push_back(std::move(bundle));
    } catch (const std::exception& error) {  // a missing bundle doesn't stop the scene
        Logger::LogError(error.what());
    }
}

namespace {

// Releases eight bundles in each frame: all at once take too long, and the next scene may load some of them again.
engine::Task<> LetGo(std::vector<VurHotfixFramework::HeldBundle> bundles, auto loads) {
    constexpr size_t kInAFrame = 8;
    co_await engine::NextFrame();
    loads.clear();
    for (; !bundles.empty(); bundles.resize(bundles.size() - std::min(bundles.size(), kInAFrame)))
        co_await engine::NextFrame();
}

}  // namespace

void PreLoader::Release() {
    mRunning.Clear();
    mWanted.clear();
    LetGo(std::exchange(mLoaded, {}), std::exchange(mLoads, {})).Forget();
}

}  // namespace VurHotfixRunTime
