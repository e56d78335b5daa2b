#include "features/remind/SubTAB.h"

#include "features/guide/FunctionController.h"
#include "features/remind/RemindEvent.h"
#include "framework/Game.h"

namespace VurHotfixRunTime {

// Returns whether the part is unlocked. GetFunctionOpen counts parts from 1: 0 is the feature itself.
bool SubTAB::IsUnlocked() const {
    return Game::Get<FunctionController>().GetFunctionOpen(static_cast<ClientBuildingType>(MainTAB),
                                                           static_cast<int>(ChildTAB) + 1);
}

void SubTAB::OpenHint(Overlay overlay) {
    if (!std::exchange(IsInitialize, true)) mOpenState = IsUnlocked();
    if (std::ranges::count(Overlays, overlay)) return;
    Overlays.push_back(overlay);
    Send();
}

void SubTAB::Send() const {
    if (!RemindState()) return;
    const bool isBubble = ChildTAB == Build_Child::Subset_0 && std::ranges::count(Overlays, Overlay::Once);
    Game::EventMgr().FireNow(RemindEvent::RemindStateEvent{
        .Main = MainTAB,
        .Child = ChildTAB,
        .Active = true,
        .BubbleCondition = isBubble,
        .AllActive = isBubble && Overlays.size() > 1,
        .CloseMainHint = false,
    });
}

// Removes a reason. Tells the markers if no reason is left, or only the bubble's; other reasons keep the dot lit.
void SubTAB::CloseHint(Overlay overlay) {
    if (!std::erase(Overlays, overlay)) return;
    const bool isBubbleLeft = Overlays == std::vector{Overlay::Once};
    if (!Overlays.empty() && !isBubbleLeft) return;
    Game::EventMgr().FireNow(RemindEvent::RemindStateEvent{
        .Main = MainTAB,
        .Child = ChildTAB,
        .Active = false,
        .BubbleCondition = isBubbleLeft || overlay == Overlay::Once,
        .AllActive = !isBubbleLeft,
        .CloseMainHint = isBubbleLeft,
    });
}

void SubTAB::Refresh() {
    if (mOpenState == IsUnlocked()) return;
    if (!mOpenState) {
        mOpenState = true;
        return Send();
    }
    const std::vector<Overlay> reasons = Overlays;  // kept until the part is unlocked again
    for (const Overlay reason : reasons)
        if (reason != Overlay::Once) CloseHint(reason);
    CloseHint(Overlay::Once);
    Overlays = reasons;
    mOpenState = false;
}

}  // namespace VurHotfixRunTime
