#pragma once
#include "engine/Node.h"
#include "framework/assets/HeldBundle.h"

namespace engine {
class Skeleton;
}

namespace VurHotfixRunTime {

// An animated figure in a window: a unit or a pet. It is made at once and loads its bones; what is asked of it before
// holds then.
class WindowModel {
public:
    using LoadedHandle = std::function<void(WindowModel&)>;
    // Bundle: of the skeleton, "1001", "1001_2" in its second skin, "P_Fox".
    WindowModel(const std::string& bundle, engine::Node* parent);
    WindowModel(const WindowModel&) = delete;
    WindowModel& operator=(const WindowModel&) = delete;
    ~WindowModel();

    void PlayAnimation(const std::string& name, bool loop = true);
    void SetOrder(int order);
    void SetVisible(bool visible);
    void SetFlipX(bool flip);
    // Clear, then white within half a second.
    void FadeIn();
    bool IsLoaded() const { return static_cast<bool>(mBundle); }
    // At once when it is loaded already.
    void WhenLoaded(LoadedHandle handle);
    engine::Node* node() const { return mNode; }
    engine::Skeleton* Animation() const;

private:
    static engine::Task<> Load(std::weak_ptr<WindowModel*> model, std::string name);
    void OnLoaded(VurHotfixFramework::HeldBundle bundle);

    VurHotfixFramework::HeldBundle mBundle;  // once it is loaded
    std::shared_ptr<WindowModel*> mSelf;     // a load that ends later finds it gone
    engine::Ref<engine::Node> mNode;
    std::string mAnimationName = "idle_nat";
    bool mIsLooping = true;
    LoadedHandle mLoadedHandle;
};

}  // namespace VurHotfixRunTime
