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

// Shows a picture that has a bundle of its own: loads it into an image, which is hidden until then, and releases the
// bundle with the next picture or at its own end. The last request wins. Windows and cells use SetIcon (IconOwner.h).
class ImageLoader final : public ReferenceDisposer {
public:
    using EIconType = VurHotfixRunTime::EIconType;
    using LoadedHandle = std::function<void()>;

    void Load(EIconType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle = {},
              bool async = true, const std::string& assetName = {});
    // Loads from any kind of bundle: (EABType::Atlas, "BuildingAltas3", image, {}, true, "headkuang2").
    void LoadByAbType(EABType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle = {},
                      bool async = true, const std::string& assetName = {});
    // Releases the bundle and ends any load under way; the image stays as it is.
    void ClearAway();
    // Does the same as ClearAway, and empties and hides the image.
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

    std::shared_ptr<const Request> mRequest;  // a new request replaces it: the former load then has no effect
    VurHotfixFramework::HeldBundle mBundle;
    engine::Ref<engine::Image> mImage;
};

}  // namespace VurHotfixRunTime
