/*
 * Gives each image a pooled loader of its own, so that setting a picture again goes to the loader
 * that knows the earlier one. Clearing the slots lets go of the loaders together.
 */
#include "ui/pictures/IconOwner.h"

#include "engine/ui/Graphic.h"
#include "ui/pictures/ImageLoader.h"

namespace VurHotfixRunTime {

// Defined only here, which is why the constructors and the destructor, which need the complete
// type, are in this file too.
struct IconOwner::Slot {
    engine::Ref<engine::Image> image;
    Pooled<ImageLoader> loader;
};

IconOwner::IconOwner() = default;
IconOwner::IconOwner(const IconOwner&) {}
IconOwner::~IconOwner() = default;

ImageLoader& IconOwner::LoaderOf(engine::Image* image) {
    for (const Slot& slot : mSlots)
        if (slot.image.get() == image) return *slot.loader;
    // Slots whose image is gone are dropped whenever a new image arrives, so a long-lived owner
    // does not collect them.
    std::erase_if(mSlots, [](const Slot& slot) { return !slot.image; });
    mSlots.push_back({image, ReferencePool::Fetch<ImageLoader>()});
    return *mSlots.back().loader;
}

void IconOwner::SetIcon(engine::Image* image, EIconType kind, const std::string& name, std::function<void()> loaded) {
    if (image) LoaderOf(image).Load(kind, name, image, std::move(loaded));
}

void IconOwner::SetPicture(engine::Image* image, const std::string& atlas, const std::string& sprite,
                           std::function<void()> loaded, bool async) {
    if (image) LoaderOf(image).LoadByAbType(EABType::Atlas, atlas, image, std::move(loaded), async, sprite);
}

void IconOwner::ReleaseIcons() { mSlots.clear(); }

}  // namespace VurHotfixRunTime
