#pragma once
#include "engine/Node.h"
#include "framework/assets/HeldBundle.h"

namespace engine {
class Skeleton;
}

namespace VurHotfixRunTime {

// An animated figure in a window: a unit or a pet. Its node is there at once; its bones load later, and then take on
// what was set before.
class WindowModel {
public:
    using LoadedHandle = std::function<void(WindowModel&)>;
    // Takes the name of the skeleton's bundle: "1001", "1001_2" in its second skin, "P_Fox".
    WindowModel(const std::string& bundle, engine::Node* parent);
    WindowModel(const WindowModel&) = delete;
    WindowModel& operator=(const WindowModel&) = delete;
    ~WindowModel();

    void PlayAnimation(const std::string& name, bool loop = true);
    void SetOrder(int order);
    void SetVisible(bool visible);
    void SetFlipX(bool flip);
    // Lets the figure appear within half a second.
    void FadeIn();
    bool IsLoaded() const { return static_cast<bool>(mBundle); }
    // Runs the handler when the figure has loaded; at once when it has already.
    void WhenLoaded(LoadedHandle handle);
    engine::Node* node() const { return mNode; }
    engine::Skeleton* Animation() const;

private:
    static engine::Task<> Load(std::weak_ptr<WindowModel*> model, std::string name);
    void OnLoaded(VurHotfixFramework::HeldBundle bundle);

    VurHotfixFramework::HeldBundle mBundle;  // the skeleton's bundle, once it is loaded
    std::shared_ptr<WindowModel*> mSelf;     // lets a late load see that the figure is gone
    engine::Ref<engine::Node> mNode;
    std::string mAnimationName = "idle_nat";
    bool mIsLooping = true;
    LoadedHandle mLoadedHandle;
};

}  // namespace VurHotfixRunTime
