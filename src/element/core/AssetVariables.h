#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"

namespace ElementFramework {

// An asset, loaded when somebody first asks for its value (bridge/ResourceMgr.h) and held for as long as the variable
// lives. Files name the bundle in "assetname" and the asset in "bundlename".
class AssetObjectVar : public objectVar {
public:
    ~AssetObjectVar() override { Dispose(); }
    std::string bundlename, assetname;
    const std::string& Bundle() const { return assetname; }
    const std::string& Asset() const { return bundlename; }

    std::function<void()> DisposeEvent;  // releases the asset's bundle; set when the asset is loaded
    void Dispose();
};
class GameObjectVar final : public AssetObjectVar {};  // the asset is a template for nodes
class TextAssetVar final : public AssetObjectVar {};   // the asset is all texts of the bundle
class AssetMaterialVar final : public AssetObjectVar {};

// An element's own screen, with the click handlers of its buttons, by the buttons' paths. A button can have a handler,
// set by a node, and a guard, set by a script and called before the handler. Both may be set before the screen is
// shown. A new handler replaces the former one; a new guard is ignored while the button has one.
class FairyAssetVar final : public AssetObjectVar {
public:
    using Handler = std::function<int()>;
    std::string Component;  // the screen's template

    [[nodiscard]] Hook OnClick(const std::string& path, Handler handler);
    void HookEvent(const std::string& path, Handler guard);  // a guard stops the click by returning less than 1
    void RemoveHookEvent(const std::string& path) { BtnEvents[path].guard = nullptr; }
    void ClearHookEvent() { BtnEvents.clear(); }

    // ---- Called by ElementScreen, the window that shows this screen
    std::function<void(const std::string& path)> RegisterEvent;  // binds a button; set while the screen is shown
    std::vector<std::string> ButtonPaths() const;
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
