#include "world/builders/PreLoader.h"

#include "framework/Game.h"
#include "startup/Logger.h"

namespace VurHotfixRunTime {

// Outlives its preloader while bundles are on their way.
struct PreLoader::Load {
    size_t waiting = 0;
    bool isReleased = false;
    std::vector<std::pair<EABType, std::string>> loaded;
    std::function<void()> done;

    void Unload() {
        for (const auto& [type, name] : std::exchange(loaded, {})) Game::ResourcesMgr().UnLoadBundleByType(type, name);
    }
};

void PreLoader::StartLoad(std::function<void()> loaded) {
    if (!mLoads.empty()) mLoads.back()->done = {};
    const auto load = mLoads.emplace_back(std::make_shared<Load>());
    load->done = std::move(loaded);
    load->waiting = mWanted.size() + 1;  // one more, so that nothing is done before all have begun
    for (const auto& [type, name] : std::exchange(mWanted, {})) LoadOne(load, type, name).Forget();
    LoadOne(load, EABType::Invalid, "").Forget();
}

engine::Task<> PreLoader::LoadOne(std::shared_ptr<Load> load, EABType type, std::string name) {
    if (type != EABType::Invalid) {
        try {
            co_await Game::ResourcesMgr().LoadBundleByTypeAsync(type, name);
            load->loaded.emplace_back(type, name);
        } catch (const std::exception& error) {  // the scene comes without it rather than never
            Logger::LogError(error.what());
        }
    }
    if (load->isReleased)
        load->Unload();
    else if (--load->waiting == 0 && load->done)
        std::exchange(load->done, {})();
}

void PreLoader::Release() {
    mWanted.clear();
    for (const auto& load : std::exchange(mLoads, {})) {
        load->isReleased = true;
        load->done = {};
        load->Unload();
    }
}

}  // namespace VurHotfixRunTime
