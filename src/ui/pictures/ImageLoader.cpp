/*
 * Loads the bundle that contains a picture, puts the sprite into an image and holds the bundle
 * while the picture is in use. A loader serves one request at a time: a new one first discards the
 * request and bundle before it, then hides the image until the sprite is there. Waiting loads have
 * only a weak reference to their request, so a result that comes too late finds it gone and is
 * ignored.
 */
#include "ui/pictures/ImageLoader.h"

#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using VurHotfixFramework::HeldBundle;

namespace {

EABType BundleTypeOf(EIconType type) {
    switch (type) {
        case EIconType::Unit: return EABType::IconUnit;
        case EIconType::Skill: return EABType::IconSkill;
        case EIconType::Item: return EABType::IconItem;
        case EIconType::Buff: return EABType::IconBuff;
    }
    // Reached only by a number outside the enum; Load then logs it and loads nothing.
    return EABType::Invalid;
}

}  // namespace

void ImageLoader::Load(EIconType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle,
                       bool async, const std::string& assetName) {
    const EABType bundleType = BundleTypeOf(type);
    if (bundleType == EABType::Invalid)
        return Logger::LogErrorFormat("ImageLoader.Load 类型不正确  type = {0}", static_cast<int>(type));
    LoadByAbType(bundleType, name, image, std::move(loadedHandle), async, assetName);
}

void ImageLoader::LoadByAbType(EABType type, const std::string& name, engine::Image* image, LoadedHandle loadedHandle,
                               bool async, const std::string& assetName) {
    if (!image)
        return Logger::LogErrorFormat("Image is null  {0}:{1}", VurHotfixFramework::ResourcesManager::NameOf(type),
                                      name);
    // An icon's bundle and asset share one name. For an atlas the two differ: name "LineageLogo"
    // with assetName "headkuang2_F" takes that sprite from that atlas.
    const std::string& asset = assetName.empty() ? name : assetName;
    // mRequest may be read once mBundle is known to hold something, because ClearAway drops the
    // two together. The sprite's name is compared as well, so a picture that other code has put
    // into the image is replaced.
    const bool isShown = mBundle && mBundle.Type() == type && mBundle.Name() == name && mImage.get() == image &&
                         mRequest->assetName == asset && image->sprite && image->sprite->Name() == asset;
    if (isShown) {  // keeps the picture: lists are often filled again without a change
        image->SetEnabled(true);
        if (loadedHandle) loadedHandle();
        return;
    }
    ClearAway();
    mImage = image;
    image->SetEnabled(false);
    // An empty name ends here, with the image hidden and the handler not called.
    if (name.empty()) return;
    mRequest = std::make_shared<Request>(Request{this, asset, std::move(loadedHandle)});
    if (async)
        LoadResAsync(mRequest, type, name).Forget();
    else
        OnResLoaded(HeldBundle(type, name));
}

// The name is taken by value because the caller's string may be gone before the load ends.
engine::Task<> ImageLoader::LoadResAsync(std::weak_ptr<const Request> request, EABType type, std::string name) {
    HeldBundle bundle = co_await HeldBundle::Load(type, std::move(name));
    // The loader pointer is used only while the request lives; ClearAway ends the request, and
    // with it the right to call back.
    if (const auto wanted = request.lock()) wanted->loader->OnResLoaded(std::move(bundle));
}

void ImageLoader::OnResLoaded(HeldBundle bundle) {
    mBundle = std::move(bundle);
    const auto request = mRequest;  // kept, because the handler may ask for the next picture
    auto* sprite = mBundle.FindAsset<engine::Sprite>(request->assetName);
    // The image may have been destroyed during the load. In that case, or when the sprite is
    // missing, the handler does not run.
    if (!mImage) return;
    if (!sprite)
        return Logger::LogErrorFormat("{0}:{1}  加载空 :{2}",
                                      VurHotfixFramework::ResourcesManager::NameOf(mBundle.Type()), mBundle.Name(),
                                      request->assetName);
    mImage->sprite = sprite;
    mImage->SetEnabled(true);
    // Comes last because the handler may start another load on this same loader.
    if (request->loadedHandle) request->loadedHandle();
}

void ImageLoader::ClearAway() {
    mRequest = nullptr;
    mBundle.Release();
}

void ImageLoader::ReleaseRes() {
    // Ends a waiting load first, so that it cannot fill the image again after it has been emptied.
    ClearAway();
    if (mImage) {
        mImage->sprite = nullptr;
        mImage->SetEnabled(false);
    }
    mImage = nullptr;
}

}  // namespace VurHotfixRunTime
