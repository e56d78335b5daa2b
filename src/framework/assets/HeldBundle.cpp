#include "framework/assets/HeldBundle.h"

namespace VurHotfixFramework {

// Held from the first moment: a load that nobody waits for any more is let go of when it comes.
engine::Task<HeldBundle> HeldBundle::Load(EABType type, std::string name) {
    const auto loading = Game::ResourcesMgr().LoadBundleByTypeAsync(type, name);
    HeldBundle bundle(type, std::move(name), 0);
    co_await loading;
    co_return bundle;
}

// Everything may have been shut down before.
void HeldBundle::Release() {
    const std::string bundle = ResourcesManager::GetBundleNameByType(std::exchange(mType, EABType::Invalid), mName);
    auto& bundles = VurBaseFramework::ResourcesManager::Instance();
    if (!std::exchange(mName, {}).empty() && bundles.RefCount(bundle) > 0) bundles.UnloadBundle(bundle);
}

}  // namespace VurHotfixFramework
