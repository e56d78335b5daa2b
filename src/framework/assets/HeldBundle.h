#pragma once
#include "engine/Task.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"

namespace VurHotfixFramework {

// Keeps a bundle loaded for as long as the HeldBundle lives:
//
//   mModel = HeldBundle(EABType::Unit, "101");                          // loads at once
//   mModel = co_await HeldBundle::Load(EABType::Unit, std::move(name)); // loads in the background
//   auto* model = mModel.Asset<engine::TemplateAsset>();
//
// Holding a bundle that does not exist is no error: it has no assets.
class HeldBundle {
public:
    HeldBundle() = default;
    HeldBundle(EABType type, std::string name) : HeldBundle(type, std::move(name), 0) {
        Game::ResourcesMgr().LoadBundleByType(mType, mName);
    }
    HeldBundle(HeldBundle&& other) noexcept
        : mType(std::exchange(other.mType, EABType::Invalid)), mName(std::exchange(other.mName, {})) {}
    HeldBundle& operator=(HeldBundle&& other) noexcept {
        std::swap(mType, other.mType);
        std::swap(mName, other.mName);
        other.Release();
        return *this;
    }
    ~HeldBundle() { Release(); }

    static engine::Task<HeldBundle> Load(EABType type, std::string name);
    void Release();

    explicit operator bool() const { return mType != EABType::Invalid; }
    EABType Type() const { return mType; }
    const std::string& Name() const { return mName; }

    // Returns the asset named like the bundle, or the one with the given name. If it is missing, logs an error and
    // returns null.
    template <class T>
    T* Asset() const {
        return Asset<T>(mName);
    }
    template <class T>
    T* Asset(const std::string& name) const {
        return *this ? Game::ResourcesMgr().GetAssetByType<T>(mType, mName, name) : nullptr;
    }
    // Returns an asset that may be missing: then null, without an error in the log.
    template <class T>
    T* FindAsset(const std::string& name) const {
        return *this ? Game::ResourcesMgr().FindAssetByType<T>(mType, mName, name) : nullptr;
    }

private:
    using Game = VurHotfixRunTime::Game;
    HeldBundle(EABType type, std::string name, int) : mType(type), mName(std::move(name)) {}  // loaded by the caller

    EABType mType = EABType::Invalid;
    std::string mName;
};

}  // namespace VurHotfixFramework
