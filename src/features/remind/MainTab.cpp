/*
 * Keeps the markers of one feature in step with its lit parts, its bubble and its "new" state.
 * OpenHint and CloseHint maintain the list of lit parts and switch markers when the first comes or
 * the last goes; Send repeats the current state for a marker that was added later.
 */
#include "features/remind/MainTab.h"

#include "engine/Node.h"
#include "features/remind/RemindEvent.h"
#include "framework/Game.h"
#include "startup/basics/Utility.h"

namespace VurHotfixRunTime {

void MainTab::AddMarker(engine::Node* marker, bool isSub) {
    // Forgets markers whose nodes are gone, so the list does not grow each time a window is
    // rebuilt.
    std::erase_if(mSign_SubMains, [](const auto& old) { return !old; });
    if (isSub)
        mSign_SubMains.emplace_back(marker);
    else
        mSign_Main = marker;
    Send();
}

// Shows the feature's red dots and bubble again if they are due: AddMarker has just added another marker.
void MainTab::Send() {
    if (!ChildTABs.empty()) {
        Active(true, true);
        SendOpen = true;
    }
    if (!IsOpenBubble) return;
    Active(true, false);
    Game::EventMgr().FireNow(RemindEvent::OpenBubbleEvent{MainTAB});
}

void MainTab::Active(bool active, bool all) {
    for (const auto& marker : mSign_SubMains) Utility::GameObj::SetActive(marker, active);
    if (all) Utility::GameObj::SetActive(mSign_Main, active || FirstTimeOpen);
}

void MainTab::OpenHint(Build_Child child, bool isBubble, bool all) {
    if (isBubble) IsOpenBubble = true;
    if (isBubble && !all) return Active(true, false);  // the building itself needs no dot beside its bubble
    if (std::ranges::count(ChildTABs, child)) return;
    ChildTABs.push_back(child);
    // The first part lights the markers; further parts only lengthen the list.
    if (!std::exchange(SendOpen, true)) Active(true, true);
}

void MainTab::CloseHint(Build_Child child, bool isBubble, bool remove) {
    if (isBubble) IsOpenBubble = false;
    const bool wasLit = (!isBubble || remove) && std::erase(ChildTABs, child);
    // With two parts lit, closing one leaves the other in the list and the markers stay on.
    // Closing a part that was not lit changes nothing either.
    if ((!isBubble && !wasLit) || !ChildTABs.empty()) return;
    Active(false, true);
    SendOpen = false;
}

void MainTab::SetFirstTimeOpen(bool isNew) {
    FirstTimeOpen = isNew;
    if (isNew)
        Utility::GameObj::SetActive(mSign_Main, true);
    else
        Active(!ChildTABs.empty(), true);
}

void MainTab::Reset() {
    ChildTABs.clear();
    // Comes before Active, which would keep the main marker lit while FirstTimeOpen is still true.
    FirstTimeOpen = SendOpen = IsOpenBubble = false;
    Active(false, true);
}

}  // namespace VurHotfixRunTime
