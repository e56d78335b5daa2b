#pragma once
#include "standard.h"

namespace engine {
class Image;
}

namespace VurHotfixRunTime {

class ImageLoader;

enum class EIconType { Unit, Skill, Item, Buff };

// Lets a derived class set icons without having to release them. Windows and list cells derive from it:
//
//   SetIcon(mIcon, EIconType::Item, item->icon);
//   SetPicture(mFrame, "BuildingAltas3", "headkuang2");      // from an atlas that may have to be loaded
//
// Each image shows the icon that was set last. Windows release their icons when they close, cells when they are reused.
class IconOwner {
public:
    IconOwner();
    IconOwner(const IconOwner&);  // a copy owns nothing yet
    IconOwner& operator=(const IconOwner&) = delete;
    ~IconOwner();

    // Shows an icon in the image; an empty name empties and hides the image.
    void SetIcon(engine::Image* image, EIconType kind, const std::string& name, std::function<void()> loaded = {});
    void SetPicture(engine::Image* image, const std::string& atlas, const std::string& sprite,
                    std::function<void()> loaded = {}, bool async = true);
    void ReleaseIcons();

private:
    ImageLoader& LoaderOf(engine::Image* image);
    struct Slot;
    std::vector<Slot> mSlots;
};

}  // namespace VurHotfixRunTime
