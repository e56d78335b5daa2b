#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"

namespace ElementFramework {

// An asset, loaded when somebody first asks for its value (bridge/ResourceMgr.h) and held for as long as this lives.
// Files name the bundle in "assetname" and the asset in "bundlename".
class AssetObjectVar : public objectVar {
public:
    ~AssetObjectVar() override { Dispose(); }
    std::string bundlename, assetname;
    const std::string& Bundle() const { return assetname; }
    const std::string& Asset() const { return bundlename; }

    std::function<void()> DisposeEvent;  // set with the value: lets go of its bundle
    void Dispose();
};
class GameObjectVar final : public AssetObjectVar {};  // a template
class TextAssetVar final : public AssetObjectVar {};   // all texts of the bundle
class AssetMaterialVar final : public AssetObjectVar {};

// A screen of an element's own, and who hears the clicks on its buttons: a node each, and before it a guard, which a
// script sets. They may come before the screen does. Of several nodes the latest counts, of guards the first.
// Buttons are known by their paths.
class FairyAssetVar final : public AssetObjectVar {
public:
    using Handler = std::function<int()>;
    std::string Component;  // the template

    [[nodiscard]] Hook OnClick(const std::string& path, Handler handler);
    void HookEvent(const std::string& path, Handler guard);  // stops the click by answering less than 1
    void RemoveHookEvent(const std::string& path) { BtnEvents[path].guard = nullptr; }
    void ClearHookEvent() { BtnEvents.clear(); }

    // ---- By the screen
    std::function<void(const std::string& path)> RegisterEvent;  // set while it is shown: somebody hears this one
    std::vector<std::string> Heard() const;
    void Click(const std::string& path);

private:
    struct Button {
        std::weak_ptr<Handler> main;
        Handler guard;
    };
    Button& Listen(const std::string& path);
    std::map<std::string, Button> BtnEvents;
};

}  // namespace ElementFramework
