#include "world/units/PoAttachGoBase.h"

#include "engine/Asset.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesPool.h"
#include "startup/basics/Utility.h"

namespace VurHotfixRunTime {

void PoAttachGoBase::OnSpawn() { LoadRes(); }
void PoAttachGoBase::OnUnspawn() { ReleaseRes(); }
void PoAttachGoBase::OnRelease() { ReleaseRes(); }

void PoAttachGoBase::LoadRes() {
    ++mLoad;
    const std::string name = ResName();
    if (name.empty()) return;
    auto& resources = Game::ResourcesMgr();
    if (engine::Node* parked = resources.ResPool().Spawn(ResType(), name)) {
        Take(parked, ResType(), name);
        return OnResLoaded();
    }
    if (IsLoadResAsync())
        return LoadAsync(std::static_pointer_cast<PoAttachGoBase>(shared_from_this()), mLoad, ResType(), name).Forget();
    resources.LoadBundleByType(ResType(), name);
    if (engine::Node* made = Make(ResType(), name)) {
        Take(made, ResType(), name);
        OnResLoaded();
    }
}

engine::Task<> PoAttachGoBase::LoadAsync(std::shared_ptr<PoAttachGoBase> self, int load, EABType type,
                                         std::string name) {
    co_await Game::ResourcesMgr().LoadBundleByTypeAsync(type, name);
    engine::Node* made = Make(type, name);
    if (!made) co_return;
    if (self->mLoad != load) {
        Game::ResourcesMgr().ResPool().Despawn(type, name, made);
        co_return;
    }
    self->Take(made, type, name);
    self->OnResLoaded();
}

// Makes a copy of an asset, which keeps the bundle loaded. If that fails, releases the bundle and returns null.
engine::Node* PoAttachGoBase::Make(EABType type, const std::string& name) {
    const auto* asset = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(type, name);
    engine::Node* made = asset ? asset->Instantiate() : nullptr;
    if (!made) Game::ResourcesMgr().UnLoadBundleByType(type, name);
    return made;
}

void PoAttachGoBase::Take(engine::Node* instance, EABType type, const std::string& name) {
    ReleaseInstance();
    mInstance = instance;
    mType = type;
    mName = name;
    instance->SetActive(true);
    Utility::GameObj::ResetTransform(instance);
}

void PoAttachGoBase::ReleaseRes() {
    ++mLoad;
    ReleaseInstance();
}

void PoAttachGoBase::ReleaseInstance() {
    if (mName.empty()) return;
    if (mInstance)
        Game::ResourcesMgr().ResPool().Despawn(mType, mName, mInstance);
    else  // the copy is gone with its scene: only its bundle is left
        Game::ResourcesMgr().UnLoadBundleByType(mType, mName);
    mInstance = nullptr;
    mName.clear();
}

}  // namespace VurHotfixRunTime
