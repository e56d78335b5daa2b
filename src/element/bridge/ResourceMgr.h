#pragma once
#include "element/core/AssetVariables.h"
#include "engine/Object.h"

namespace ElementFramework {

// Holds the bundles that elements and scripts use, by their full names: "assets/bundles/misc/elements.ab". A bundle
// that the game uses as well is loaded once, and unloaded when neither side needs it any more.
class ResourceMgr {
public:
    static ResourceMgr& Instance();

    bool isExist(const std::string& name) const;
    std::vector<std::string> GetAllAssetBundles() const;
    // Loads a bundle and the bundles it needs; false when there is no such bundle. Each load needs one UnLoadAsset.
    bool LoadAsset(const std::string& name);
    void UnLoadAsset(const std::string& name);
    void Destory();  // releases all bundles that are still held here

private:
    std::map<std::string, int> Pools;  // how often each bundle is held
};

// Returns the variable's asset, loaded at the first call: all texts of the bundle for a TextAssetVar, else an
// EngineObject. Throws when there is none.
Value getValue(AssetObjectVar& variable);
// Returns one text of the variable's bundle; the text's name is what follows the last "/".
std::optional<std::string> FindText(TextAssetVar& variable, const std::string& name);

// An object of the engine that scripts hold: a node, a component, an asset. It may be gone by the time they use it.
struct EngineObject {
    engine::Ref<engine::Object> object;

    template <class T>
    T& As() const {
        if (auto* found = dynamic_cast<T*>(object.get())) return *found;
        throw std::runtime_error(object ? "the object is of another kind" : "the object is gone");
    }
};
inline Value ToScripts(engine::Object* object) {
    return object ? VurHotfixFramework::ToValue(std::make_shared<EngineObject>(object)) : Value();
}

}  // namespace ElementFramework
