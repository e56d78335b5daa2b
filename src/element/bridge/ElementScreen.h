#pragma once
#include "ui/framework/WindowBase.h"

namespace ElementFramework {

// A window that a script has made: its template is named by the script, which also fills it and hears its clicks.
// Nodes are named by their paths below the template: "Map/Block12/Icon".
class ElementScreen final : public VurHotfixRunTime::WindowBase {
public:
    const char* BundleName() const override { return mTemplate.c_str(); }
    bool IsLoadAsync() const override { return false; }
    void InitData(const std::string& bundle);  // each showing begins with the template as it is

    void Text(const std::string& path, const std::string& text);
    void Active(const std::string& path, bool isActive);
    void Icon(const std::string& path, const std::string& kind, const std::string& icon);  // "item" or "unit"
    void Picture(const std::string& path, const std::string& atlas, const std::string& picture);
    void Place(const std::string& path, float x, float y, float seconds);
    // One more of a node, beside it.
    void Copy(const std::string& path, const std::string& name);
    void Raise(const std::string& path);            // above those beside it
    void Fill(const std::string& path, float how);  // a bar, 0 to 1
    void OnClick(const std::string& path, std::function<void()> clicked);
    void Leave();

private:
    engine::Node* At(const std::string& path);
    std::string mTemplate = "WildsMap";
    std::map<std::string, std::function<void()>> mClicks;  // the latest of each
    size_t mCopies = 0;
};

}  // namespace ElementFramework
