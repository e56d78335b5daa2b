#pragma once

namespace VurHotfixRunTime {

// A window that covers a change of scene. It is told when everything is loaded, and decides itself when it has been
// seen long enough.
class ILoadingWnd {
public:
    virtual ~ILoadingWnd() = default;
    virtual bool IsFinish() const = 0;
    // Whether it goes by itself once the new scene can be seen.
    virtual bool IsCurtain() const { return false; }
    virtual void SetIsResLoaded(bool isLoaded) = 0;
};

}  // namespace VurHotfixRunTime
