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

    std::function<void()> DisposeEvent;  // set with the value: releases its bundle
    void Dispose();
};
class GameObjectVar final : public AssetObjectVar {};  // a template
class TextAssetVar final : public AssetObjectVar {};   // all texts of the bundle
class AssetMaterialVar final : public AssetObjectVar {};

// An element's own screen, and the handlers of clicks on its buttons, by the buttons' paths. A button has the handler
// of a node, and before it a guard, which a script sets. Both may be set before the screen is shown. Of several
// handlers the latest counts, of guards the first.
class FairyAssetVar final : public AssetObjectVar {
public:
    using Handler = std::function<int()>;
    std::string Component;  // the screen's template

    [[nodiscard]] Hook OnClick(const std::string& path, Handler handler);
    void HookEvent(const std::string& path, Handler guard);  // a guard stops the click by returning less than 1
    void RemoveHookEvent(const std::string& path) { BtnEvents[path].guard = nullptr; }
    void ClearHookEvent() { BtnEvents.clear(); }

    // ---- Used by the screen
    std::function<void(const std::string& path)> RegisterEvent;  // set while the screen is shown: binds a button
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
