#pragma once
#include "features/remind/RemindKeys.h"

namespace VurHotfixRunTime {

// Why one part of a feature calls for the player. Its reasons are kept while the part is still locked.
class SubTAB {
public:
    bool RemindState() const { return mOpenState && !Overlays.empty(); }
    void OpenHint(Overlay overlay);
    void CloseHint(Overlay overlay);
    void Refresh();  // when it has been unlocked meanwhile, or locked by another life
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
