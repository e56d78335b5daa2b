#include "element/bridge/ResourceMgr.h"

#include "engine/Asset.h"
#include "engine/Format.h"
#include "engine/Lower.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesManager.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

namespace {
VurBaseFramework::ResourcesManager& Bundles() { return VurBaseFramework::ResourcesManager::Instance(); }
}  // namespace

static const auto sType = Describe<ResourceMgr>()
                              .Operation("isExist", &ResourceMgr::isExist)
                              .Operation("GetAllAssetBundles", &ResourceMgr::GetAllAssetBundles)
                              .Operation("LoadAsset", &ResourceMgr::LoadAsset)
                              .Operation("UnLoadAsset", &ResourceMgr::UnLoadAsset);

ResourceMgr& ResourceMgr::Instance() {
    static ResourceMgr& sInstance = *new ResourceMgr;  // never destroyed: variables still release bundles at exit
    return sInstance;
}

bool ResourceMgr::isExist(const std::string& name) const { return Bundles().Exists(name); }
std::vector<std::string> ResourceMgr::GetAllAssetBundles() const {
    std::vector<std::string> names;
    if (const auto* all = Bundles().FindAsset<engine::BundleManifest>("StreamingAssets", "AssetBundleManifest"))
        for (const auto& [name, needed] : all->dependencies) names.push_back(name);
    std::ranges::sort(names);
    return names;
}

bool ResourceMgr::LoadAsset(const std::string& name) {
    if (!isExist(name)) return false;
    Bundles().LoadBundle(name);
    ++Pools[engine::Lower(name)];
    return true;
}

void ResourceMgr::UnLoadAsset(const std::string& name) {
    const auto held = Pools.find(engine::Lower(name));
    if (held == Pools.end()) return;
    if (Bundles().RefCount(held->first) > 0) Bundles().UnloadBundle(held->first);  // a shutdown may have unloaded it
    if (--held->second == 0) Pools.erase(held);
}

void ResourceMgr::Destory() {
    while (!Pools.empty()) UnLoadAsset(std::string(Pools.begin()->first));
}

static Value Load(const AssetObjectVar& variable) {
    if (!dynamic_cast<const TextAssetVar*>(&variable))
        return ToScripts(Bundles().FindAsset<engine::Asset>(variable.Bundle(), variable.Asset()));
    auto texts = std::make_shared<VurHotfixFramework::Values>();
    if (const auto bundle = engine::Bundle::Load(VurBaseFramework::PathHelper::BundleName2ResPath(variable.Bundle())))
        for (const auto& asset : bundle->LoadAllAssets())
            if (const auto* text = dynamic_cast<const engine::TextAsset*>(asset.get())) texts->push_back(text->text);
    return std::shared_ptr<const VurHotfixFramework::Values>(texts);
}

Value getValue(AssetObjectVar& variable) {
    if (variable.DisposeEvent) return variable.mValue;
    const std::string bundle = variable.Bundle();
    if (ResourceMgr::Instance().LoadAsset(bundle)) {
        variable.DisposeEvent = [bundle] { ResourceMgr::Instance().UnLoadAsset(bundle); };
        variable.mValue = Load(variable);
        if (variable.mValue.index() != 0) return variable.mValue;
        variable.Dispose();
    }
    const std::string fault = engine::Format("加载{0}/{1}出错！", variable.Bundle(), variable.Asset());
    if (!dynamic_cast<const GameObjectVar*>(&variable)) throw std::runtime_error(fault);
    Logger::LogError(fault);  // scripts go on without a figure
    return {};
}

std::optional<std::string> FindText(TextAssetVar& variable, const std::string& name) {
    getValue(variable);
    const auto* text = Bundles().FindAsset<engine::TextAsset>(variable.Bundle(), name.substr(name.rfind('/') + 1));
    return text ? std::optional(text->text) : std::nullopt;
}

}  // namespace ElementFramework
