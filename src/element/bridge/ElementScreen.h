#pragma once
#include "element/core/AssetVariables.h"
#include "ui/framework/WindowBase.h"

namespace ElementFramework {

// The window for an element's own screen; only one is shown at a time. Scripts fill it, and name its nodes as windows
// do: "Leave", or by the path below the template: "Map/Block12/Icon".
class ElementScreen final : public VurHotfixRunTime::WindowBase {
public:
    ElementScreen() { SetWindowType(EWindowType::Main); }  // drawn below all windows that scripts open
    const char* BundleName() const override { return mTemplate.c_str(); }
    bool IsLoadAsync() const override { return false; }
    void InitData(std::shared_ptr<FairyAssetVar> screen);  // sets what to show, in a new copy of its template

    void Text(const std::string& path, const std::string& text);
    void Active(const std::string& path, bool isActive);
    void Icon(const std::string& path, const std::string& kind, const std::string& icon);  // kind: "item" or "unit"
    void Picture(const std::string& path, const std::string& atlas, const std::string& picture);
    void Place(const std::string& path, float x, float y, float seconds);
    // Copies a node, under a new name, and puts the copy beside it.
    void Copy(const std::string& path, const std::string& name);
    void Raise(const std::string& path);            // draws the node above its siblings
    void Fill(const std::string& path, float how);  // sets how full a bar is, from 0 to 1
    void Leave();

protected:
    void AfterShow() override;
    void BeforeClose() override;

private:
    engine::Node* At(const std::string& path);
    void Listen(const std::string& path);
    std::shared_ptr<FairyAssetVar> mScreen;
    std::string mTemplate;
    size_t mCopies = 0;
};

}  // namespace ElementFramework
