#pragma once
#include "engine/Object.h"
#include "framework/Game.h"
#include "framework/assets/HeldBundle.h"
#include "framework/objects/ReferencePool.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Image;
}

namespace VurHotfixRunTime {

// Shows a picture that has a bundle of its own: loads it into an image, hidden until then, and lets the bundle go with
// the next picture or its own end. The last request wins. Windows and cells say SetIcon (IconOwner.h) instead.
class ImageLoader final : public ReferenceDisposer {
public:
    using EIconType = VurHotfixRunTime::EIconType;
    using LoadedHandle = std::function<void()>;

    void Load(EIconType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle = {},
              bool async = true, const std::string& assetName = {});
    // From any kind of bundle: (EABType::Atlas, "BuildingAltas3", image, {}, true, "headkuang2").
    void LoadByAbType(EABType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle = {},
                      bool async = true, const std::string& assetName = {});
    // Lets the bundle go, and any load under way; the image stays as it is.
    void ClearAway();
    // Empties and hides the image as well.
    void ReleaseRes();
    void Dispose() override { ReleaseRes(); }
    bool IsLoading() const { return mRequest && !mBundle; }

private:
    struct Request {
        ImageLoader* loader;
        std::string assetName;
        LoadedHandle loadedHandle;
    };
    static engine::Task<> LoadResAsync(std::weak_ptr<const Request> request, EABType type, std::string name);
    void OnResLoaded(VurHotfixFramework::HeldBundle bundle);

    std::shared_ptr<const Request> mRequest;  // a load that was overtaken finds its own gone
    VurHotfixFramework::HeldBundle mBundle;
    engine::Ref<engine::Image> mImage;
};

}  // namespace VurHotfixRunTime
