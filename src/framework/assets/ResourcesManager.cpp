#include "framework/assets/ResourcesManager.h"

#include "framework/assets/ResourcesPool.h"

namespace VurHotfixFramework {

namespace {

struct Kind {
    std::string_view name, folder;
};

// The names and folders of all kinds, in the order of EABType.
constexpr std::array kKinds{
    Kind{"Invalid", ""},
    Kind{"Unit", "assets/bundles/unit/"},
    Kind{"Scene", "assets/bundles/scene/"},
    Kind{"Effect", "assets/bundles/effect/"},
    Kind{"Atlas", "assets/bundles/atlas/"},
    Kind{"UI", "assets/bundles/ui/"},
    Kind{"Skin", "assets/bundles/skin/"},
    Kind{"IconBuff", "assets/bundles/icon/buff/"},
    Kind{"IconUnit", "assets/bundles/icon/unit/"},
    Kind{"IconItem", "assets/bundles/icon/item/"},
    Kind{"IconSkill", "assets/bundles/icon/skill/"},
    Kind{"Audio", "assets/bundles/audio/"},
    Kind{"Misc", "assets/bundles/misc/"},
    Kind{"Maze", "assets/bundles/maze/"},
    Kind{"UnitSkeletonInfo", "assets/bundles/unitskeletoninfo/"},
    Kind{"Action", "assets/bundles/action/"},
    Kind{"House", "assets/bundles/house/"},
    Kind{"Farm", "assets/bundles/farm/"},
    Kind{"Font", "assets/bundles/font/"},
    Kind{"AnimationClip", "assets/bundles/animationclip/"},
    Kind{"Meme", "assets/bundles/Meme/"},
    Kind{"Shader", "assets/bundles/"},
};
static_assert(kKinds.size() == static_cast<size_t>(EABType::Max));

constexpr std::string_view kExtension = ".ab";

}  // namespace

std::string ResourcesManager::NameOf(EABType type) { return std::string(kKinds.at(static_cast<size_t>(type)).name); }

std::string ResourcesManager::GetBundleNameByType(EABType type, std::string_view name) {
    std::string path(kKinds.at(static_cast<size_t>(type)).folder);
    return path.append(name).append(kExtension);
}

ResourcesManager::ResourcesManager() : mResourcesPool(std::make_unique<ResourcesPool>(*this)) {}

ResourcesManager::~ResourcesManager() = default;

void ResourcesManager::LoadManifest() { Bundles().LoadManifest(); }

void ResourcesManager::LoadBundleByType(EABType type, const std::string& abName) {
    Bundles().LoadBundle(GetBundleNameByType(type, abName));
}

engine::Task<> ResourcesManager::LoadBundleByTypeAsync(EABType type, const std::string& abName) {
    return Bundles().LoadBundleAsync(GetBundleNameByType(type, abName));
}

void ResourcesManager::UnLoadBundleByType(EABType type, const std::string& abName) {
    Bundles().UnloadBundle(GetBundleNameByType(type, abName));
}

}  // namespace VurHotfixFramework
