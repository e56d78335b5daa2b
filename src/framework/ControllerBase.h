#pragma once
#include "framework/events/EventListener.h"

namespace VurHotfixFramework {

// A feature's state and requests. Made and initialised when it is first asked for; a reset (log-out, reconnection)
// drops its state, and whoever asks for it next initialises it again. What it listens to ends with a reset.
class ControllerBase : public EventListener {
public:
    bool IsInited() const { return mIsInited; }
    // Overriding operations call these first.
    virtual void Init() { mIsInited = true; }
    virtual void Update(float deltaTime) {}
    virtual void Reset() {
        mIsInited = false;
        StopListening();
    }

private:
    bool mIsInited = false;
};

}  // namespace VurHotfixFramework
