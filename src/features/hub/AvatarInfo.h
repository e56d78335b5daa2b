#pragma once
#include "engine/Node.h"
#include "ui/pictures/IconOwner.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// Shows the player in the hub's corner: portrait, name, level, experience, hunger and pressure.
class AvatarInfo : public IconOwner {
public:
    void Init(engine::Node* panel);
    void Refresh();
    void RefreshLevel();

private:
    void RefreshNeeds();
    engine::Ref<engine::Image> mHeadIcon, mExpFill, mBeyondFill, mPressureFill;
    engine::Ref<engine::Text> mName, mLevel, mExpText, mHungerText;
    engine::Ref<engine::Slider> mHunger;
    engine::Ref<engine::Node> mInheritor, mBeyond, mWarning;
};

}  // namespace VurHotfixRunTime
