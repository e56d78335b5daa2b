#pragma once
#include "engine/Asset.h"
#include "engine/draw/Font.h"

namespace VurHotfixRunTime {

// Keeps a loading screen before a scene that stands already, until the scene's pictures and texts are there, too: a
// second at most.
class Curtain {
public:
    void Down() { mFrames = -1; }
    void Lift() { mFrames = std::max(mFrames, 0); }
    // Once a frame; whether it is up.
    bool Step() {
        constexpr int kBuilt = 12, kMost = 60;  // scenes are built in steps of a frame
        if (mFrames < 0) return false;
        ++mFrames;
        return mFrames > kMost || (mFrames > kBuilt && !engine::Texture::AreComing() && !engine::Font::AreComing());
    }

private:
    int mFrames = -1;
};

}  // namespace VurHotfixRunTime
