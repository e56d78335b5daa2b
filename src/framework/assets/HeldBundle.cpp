#include "framework/assets/HeldBundle.h"

namespace VurHotfixFramework {

// Loads a bundle in the background. Holds it from the start, so that it is released even if nobody waits any more.
engine::Task<HeldBundle> HeldBundle::Load(EABType type, std::string name) {
    const auto loading = Game::ResourcesMgr().LoadBundleByTypeAsync(type, name);
    HeldBundle bundle(type, std::move(name), 0);
    co_await loading;
    co_return bundle;
}

// Unloads the bundle only if it is still loaded: everything may have been shut down before.
void HeldBundle::Release() {
    const std::string bundle = ResourcesManager::GetBundleNameByType(std::exchange(mType, EABType::Invalid), mName);
    auto& bundles = VurBaseFramework::ResourcesManager::Instance();
    if (!std::exchange(mName, {}).empty() && bundles.RefCount(bundle) > 0) bundles.UnloadBundle(bundle);
}

}  // namespace VurHotfixFramework
