#pragma once

namespace VurHotfixRunTime {

// A window that covers a change of scene. SetIsResLoaded tells it that everything is loaded; the window decides itself
// when it has been seen long enough.
class ILoadingWnd {
public:
    virtual ~ILoadingWnd() = default;
    virtual bool IsFinish() const = 0;
    // Returns whether the window closes by itself once the new scene can be seen.
    virtual bool IsCurtain() const { return false; }
    virtual void SetIsResLoaded(bool isLoaded) = 0;
};

}  // namespace VurHotfixRunTime
