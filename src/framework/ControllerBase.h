#pragma once
#include "framework/events/EventListener.h"

namespace VurHotfixFramework {

// Holds a feature's state and requests. It is made and initialised when it is first asked for. A reset (log-out,
// reconnection) drops its state and ends its listening; whoever asks for it next initialises it again.
class ControllerBase : public EventListener {
public:
    bool IsInited() const { return mIsInited; }
    // Overrides call these base operations first.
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
