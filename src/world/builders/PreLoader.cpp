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
    std::vector<engine::Task<>> loads;
    for (const Key& key : std::exchange(mWanted, {})) {
        auto load = mLoads.find(key);
        if (load == mLoads.end()) {
            load = mLoads.emplace(key, LoadOne(key)).first;
            mRunning.Run(load->second);
        }
        loads.push_back(load->second);
    }
    for (const auto& load : loads) co_await load;
}

engine::Task<> PreLoader::LoadOne(Key key) {
    try {
        HeldBundle bundle = co_await HeldBundle::Load(key.first, key.second);
        mLoaded.push_back(std::move(bundle));
    } catch (const std::exception& error) {  // the scene comes without it rather than never
        Logger::LogError(error.what());
    }
}

void PreLoader::Release() {
    mRunning.Clear();
    mLoads.clear();
    mWanted.clear();
    mLoaded.clear();
}

}  // namespace VurHotfixRunTime
