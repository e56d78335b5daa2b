#pragma once
#include "engine/Task.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"

namespace VurHotfixFramework {

// A bundle that stays loaded for as long as this lives:
//
//   mModel = HeldBundle(EABType::Unit, "101");                          // within the frame
//   mModel = co_await HeldBundle::Load(EABType::Unit, std::move(name)); // beside the frames
//   auto* model = mModel.Asset<engine::TemplateAsset>();
//
// One that does not exist is held, too, and has no assets.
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

    // The asset named like the bundle, or by its own name. None is given, with an error in the log, for what is
    // missing.
    template <class T>
    T* Asset() const {
        return Asset<T>(mName);
    }
    template <class T>
    T* Asset(const std::string& name) const {
        return *this ? Game::ResourcesMgr().GetAssetByType<T>(mType, mName, name) : nullptr;
    }
    // One that may be missing.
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
