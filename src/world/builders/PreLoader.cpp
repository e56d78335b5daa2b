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
};

void PreLoader::StartLoad(std::function<void()> loaded) {
    mLoad = std::make_shared<Load>();
    mLoad->done = std::move(loaded);
    mLoad->waiting = mWanted.size() + 1;  // one more, so that nothing is done before all have begun
    for (const auto& [type, name] : std::exchange(mWanted, {})) LoadOne(mLoad, type, name).Forget();
    LoadOne(mLoad, EABType::Invalid, "").Forget();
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
    if (load->isReleased) {
        for (const auto& [kind, bundle] : std::exchange(load->loaded, {})) Game::ResourcesMgr().UnLoadBundleByType(kind, bundle);
    } else if (--load->waiting == 0 && load->done) {
        std::exchange(load->done, {})();
    }
}

void PreLoader::Release() {
    mWanted.clear();
    if (!mLoad) return;
    mLoad->isReleased = true;
    mLoad->done = {};
    for (const auto& [type, name] : std::exchange(mLoad->loaded, {})) Game::ResourcesMgr().UnLoadBundleByType(type, name);
    mLoad = nullptr;
}

}  // namespace VurHotfixRunTime
