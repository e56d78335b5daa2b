#include "startup/bundles/ResourcesManager.h"

#include <deque>

#include "engine/FrameLoop.h"
#include "engine/Lower.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesHelper.h"
#include "startup/log/Logger.h"

namespace VurBaseFramework {

namespace {

const std::string kManifestBundle = "StreamingAssets";

// Names are kept in lower case, so that any case finds them; only the manifest's own bundle has capitals.
std::string Key(const std::string& name) { return name == kManifestBundle ? name : engine::Lower(name); }

// Bundles that were loaded in the background, and whose templates may still have to be made.
std::deque<std::string>& UnmadeBundles() {
    static auto& unmade = *new std::deque<std::string>;
    return unmade;
}

// Makes a part of one template; returns false when nothing is left to make.
bool MakeOnePart(engine::Bundle& bundle) {
    for (const auto& asset : bundle.LoadAllAssets()) {
        const auto* made = dynamic_cast<engine::TemplateAsset*>(asset.get());
        if (made && made->MakePart()) return true;
    }
    return false;
}

}  // namespace

// Spreads work over the frames: each frees at most one released bundle, and may make a part of a template ahead of its
// use. All at once, after a dungeon or when a window opens, would halt the game for everybody to see.
ResourcesManager::ResourcesManager() {
    engine::FrameLoop::Polling().Add([this] {
        if (mLRUcacheDict.Count() > kReleasedBundles) mLRUcacheDict.Dequeue();
    });
    engine::FrameLoop::Resting().Add([this] {
        const auto isInUse = [this](const std::string& name) {
            const auto found = mLoadedBundles.find(name);
            return found != mLoadedBundles.end() && found->second.AssetBundle;
        };
        for (; !UnmadeBundles().empty(); UnmadeBundles().pop_front()) {
            const std::string& name = UnmadeBundles().front();
            if (std::ranges::all_of(WithDependencies(name), isInUse) && MakeOnePart(*mLoadedBundles[name].AssetBundle))
                return;
        }
    });
}

void ResourcesManager::LoadManifest() {
    Retain(kManifestBundle);
    LoadOneBundle(kManifestBundle);
    engine::Bundle* bundle = mLoadedBundles[kManifestBundle].AssetBundle.get();
    mAssetBundleManifestObject = bundle ? bundle->Find<engine::BundleManifest>("AssetBundleManifest") : nullptr;
    if (!mAssetBundleManifestObject) ReportMissing(kManifestBundle, "AssetBundleManifest");
}

std::vector<std::string> ResourcesManager::WithDependencies(const std::string& name) const {
    std::vector<std::string> all;
    if (mAssetBundleManifestObject)
        all = ResourcesHelper::GetSortedDependencies(
            name, [this](const std::string& bundle) -> auto& {
                return mAssetBundleManifestObject->Dependencies(bundle);
            });
    all.push_back(name);
    return all;
}

void ResourcesManager::LoadBundle(const std::string& name) {
    for (const std::string& bundle : WithDependencies(Key(name))) {
        Retain(bundle);
        LoadOneBundle(bundle);
    }
}

engine::Task<> ResourcesManager::LoadBundleAsync(std::string name) {
    const std::vector<std::string> bundles = WithDependencies(Key(name));
    for (const std::string& bundle : bundles) Retain(bundle);
    for (const std::string& bundle : bundles) {
        const auto found = mLoadedBundles.find(bundle);
        const bool isLoaded = found != mLoadedBundles.end() && found->second.loaded;
        if (!isLoaded) co_await LoadOneBundleAsync(bundle);
    }
}

void ResourcesManager::UnloadBundle(const std::string& name) {
    const std::string lower = Key(name);
    if (RefCount(lower) == 0) throw std::runtime_error("not found assetBundle: " + lower);
    auto bundles = WithDependencies(lower);
    std::ranges::reverse(bundles);  // each bundle is released before those that it needs
    for (const std::string& bundle : bundles) Release(bundle);
}

ResourcesManager::ABInfo& ResourcesManager::Retain(const std::string& name) {
    if (mLRUcacheDict.ContainsKey(name)) {
        mLoadedBundles[name] = std::move(mLRUcacheDict.Item(name));
        mLRUcacheDict.Remove(name);
    }
    ABInfo& info = mLoadedBundles[name];
    ++info.RefCount;
    return info;
}

void ResourcesManager::Release(const std::string& name) {
    const auto found = mLoadedBundles.find(name);
    if (found == mLoadedBundles.end() || found->second.RefCount == 0) return;
    // A bundle that is still being loaded is parked when it arrives.
    if (--found->second.RefCount == 0 && found->second.loaded) Park(name);
}

void ResourcesManager::LoadOneBundle(const std::string& name) {
    if (mLoadedBundles[name].loaded) return;
    auto bundle = engine::Bundle::Load(PathHelper::BundleName2ResPath(name));
    if (bundle && !bundle->IsScene()) bundle->LoadAllAssets();
    Finish(name, std::move(bundle));
}

engine::Task<> ResourcesManager::LoadOneBundleAsync(std::string name) {
    const auto found = mLoadedBundles.find(name);
    if (found == mLoadedBundles.end() || found->second.loaded) co_return;
    ABInfo& info = found->second;
    if (!info.loading && info.RefCount == 0) {  // the bundle was released before its turn came
        mLoadedBundles.erase(found);
        co_return;
    }
    const bool isFirst = !info.loading;
    if (isFirst) info.loading.emplace();
    const auto end = info.loading->GetTask();
    if (isFirst) Fetch(name).Forget();
    co_await end;
}

// Loads a bundle in the background, even when nobody waits any more: somebody else may come to wait for it.
engine::Task<> ResourcesManager::Fetch(std::string name) {
    std::unique_ptr<engine::Bundle> bundle;
    try {
        bundle = co_await engine::Bundle::LoadAsync(PathHelper::BundleName2ResPath(name));
        if (bundle) co_await bundle->LoadAllAssetsAsync();
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("cannot load bundle {0}: {1}", name, error.what());
    }
    Finish(name, std::move(bundle));
    UnmadeBundles().push_back(name);
}

void ResourcesManager::Finish(const std::string& name, std::unique_ptr<engine::Bundle> bundle) {
    const auto found = mLoadedBundles.find(name);
    // Drops the bundle when everything was shut down, or when LoadBundle has loaded it at once.
    if (found == mLoadedBundles.end() || found->second.loaded) return;
    ABInfo& info = found->second;
    info.AssetBundle = std::move(bundle);
    info.loaded = true;
    const auto loading = std::exchange(info.loading, std::nullopt);
    if (info.RefCount == 0) Park(name);
    if (loading) loading->Set();
}

void ResourcesManager::Park(const std::string& name) {
    mLRUcacheDict.Enqueue(name, std::move(mLoadedBundles[name]));
    mLoadedBundles.erase(name);
}

void ResourcesManager::GiveUpLoads() {
    std::vector<engine::Completion<>> ends;
    for (auto& [name, info] : mLoadedBundles)
        if (info.loading) ends.push_back(*std::exchange(info.loading, std::nullopt));
    for (const auto& end : ends) end.Abandon();
}

void ResourcesManager::Shutdown() {
    GiveUpLoads();
    const auto gone = std::exchange(mLoadedBundles, {});
    mLRUcacheDict.Clear();
    mAssetBundleManifestObject = nullptr;
}

engine::Bundle* ResourcesManager::LoadedBundle(const std::string& name) {
    const std::string lower = Key(name);
    if (mLRUcacheDict.ContainsKey(lower)) return mLRUcacheDict.Item(lower).AssetBundle.get();
    const auto found = mLoadedBundles.find(lower);
    return found == mLoadedBundles.end() ? nullptr : found->second.AssetBundle.get();
}

bool ResourcesManager::Exists(const std::string& name) const {
    return mAssetBundleManifestObject && mAssetBundleManifestObject->dependencies.contains(Key(name));
}

int ResourcesManager::RefCount(const std::string& name) const {
    const auto found = mLoadedBundles.find(Key(name));
    return found == mLoadedBundles.end() ? 0 : found->second.RefCount;
}

bool ResourcesManager::IsLoaded(const std::string& name) const {
    const auto found = mLoadedBundles.find(Key(name));
    return mLRUcacheDict.ContainsKey(Key(name)) || (found != mLoadedBundles.end() && found->second.loaded);
}

void ResourcesManager::ReportMissing(const std::string& bundleName, const std::string& assetName) {
    Logger::LogErrorFormat("not found asset: {0}", engine::Lower(bundleName + "/" + assetName));
}

}  // namespace VurBaseFramework
