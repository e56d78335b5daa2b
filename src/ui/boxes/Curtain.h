#pragma once
#include "engine/Asset.h"
#include "engine/draw/Font.h"

namespace VurHotfixRunTime {

// Keeps a loading screen in front of a finished scene until the scene's pictures and fonts have loaded, but for one
// second at most.
class Curtain {
public:
    void Down() { mFrames = -1; }
    void Lift() { mFrames = std::max(mFrames, 0); }
    // Runs once a frame. Returns true when the loading screen may close.
    bool Step() {
        constexpr int kBuilt = 12, kMost = 60;  // frames to build a scene, and to wait at most
        if (mFrames < 0) return false;
        ++mFrames;
        return mFrames > kMost || (mFrames > kBuilt && !engine::Texture::AnyPending() && !engine::Font::AnyPending());
    }

private:
    int mFrames = -1;
};

}  // namespace VurHotfixRunTime
