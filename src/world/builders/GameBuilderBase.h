#pragma once
#include "engine/Math.h"
#include "engine/Task.h"

namespace VurHotfixRunTime {

// Handles touches on a scene: presses outside of windows, and every release of the finger.
class GameToucherBase {
public:
    virtual ~GameToucherBase() = default;
    virtual void Update(float deltaTime);
    virtual void Touched(engine::Vec2 position) {}  // position: in pixels of the screen
    virtual void TouchEnd() {}
    virtual void Release() {}
};

// Builds and runs a scene for its procedure.
class GameBuilderBase {
public:
    virtual ~GameBuilderBase() = default;
    virtual engine::Task<> PreLoadRes() = 0;  // the task ends when the scene can be entered
    virtual void Update(float deltaTime) {
        if (mGameToucher) mGameToucher->Update(deltaTime);
    }
    virtual void Release() {
        if (mGameToucher) mGameToucher->Release();
    }

protected:
    std::unique_ptr<GameToucherBase> mGameToucher;
};

}  // namespace VurHotfixRunTime
