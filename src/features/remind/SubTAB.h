#pragma once
#include "features/remind/RemindKeys.h"

namespace VurHotfixRunTime {

// The reasons for a red dot on one part of a feature. They are kept while the part is still locked.
class SubTAB {
public:
    bool RemindState() const { return mOpenState && !Overlays.empty(); }
    void OpenHint(Overlay overlay);
    void CloseHint(Overlay overlay);
    void Refresh();  // shows the reasons once the part is unlocked, hides them once it is locked
    void Send() const;

    Build_Bubble MainTAB{};
    Build_Child ChildTAB{};

private:
    bool IsUnlocked() const;

    std::vector<Overlay> Overlays;
    bool IsInitialize = false;
    bool mOpenState = false;
};

}  // namespace VurHotfixRunTime
