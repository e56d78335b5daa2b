/*
 * Gathers the reasons to remind the player and turns them into red dots and bubbles. OpenSign and
 * CloseSign record a reason in the SubTAB of its part; RemindStateEvents arrive in OnRemind_Sub,
 * which passes them on to the feature's MainTab, the part's marker and the bubbles. Windows may
 * register their markers before or after a reason comes up, because a late marker is given the
 * current state. Update turns the bubbles and ends the "new" state of features whose window is
 * open.
 */
#include "features/remind/RemindController.h"

#include "engine/Node.h"
#include "features/remind/BubbleBuilding.h"
#include "features/remind/FirstVisit.h"
#include "features/remind/RemindEvent.h"
#include "framework/Game.h"
#include "startup/log/Logger.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kMarker = "Alert";

// Returns whether the reason is about the building's bubble. The shop has no red dot, only a bubble.
bool OpenType(Build_Bubble main, Build_Child child, bool isBubble) {
    const BubbleBuilding* building = BubbleBuilding::Find(main);
    // For the shop each reason counts as one for the bubble. The tavern has a dot too, so there it
    // takes isBubble together with Subset_0; a feature without a building never qualifies.
    return building && (!building->hasDot || (isBubble && child == Build_Child::Subset_0));
}

bool DirectlyClosed(Build_Bubble main) {
    return BubbleBuilding::Find(main) || main == Build_Bubble::Manor || main == Build_Bubble::Arena;
}

}  // namespace

void RemindController::Init() {
    ControllerBase::Init();
    Listen<RemindEvent::RemindStateEvent>(&RemindController::OnRemind_Sub);
    Listen<RemindEvent::OpenBubbleEvent>(&RemindController::OnOpenBubble);
    Listen<RemindEvent::FirstTimeOpenEvent>(&RemindController::FirstTimeOpen);
}

// Clears all dots, but keeps the markers and plates: the windows that own them outlive a log-out.
void RemindController::Reset() {
    ControllerBase::Reset();
    mBubbles.Clear();
    for (auto& [main, markers] : Sign_Sub)
        for (auto& [child, marker] : markers)
            if (marker) marker->SetActive(false);
    for (auto& [main, tab] : mMainTabs) tab.Reset();
    mSubTAB.Clear();
}

void RemindController::Update(float deltaTime) {
    mBubbles.Update(deltaTime);
    EndNews([](const FirstVisit& visit) { return IsWindowOpen(visit.window); });
}

void RemindController::EndNews(bool (*isOver)(const FirstVisit& visit)) {
    // SetFirstTimeOpen changes only the tab itself and not the map, so it may be called inside
    // this loop.
    for (auto& [main, tab] : mMainTabs) {
        const FirstVisit* visit = tab.IsNew() ? FirstVisit::Find(main) : nullptr;
        if (visit && isOver(*visit)) tab.SetFirstTimeOpen(false);
    }
}

// ---- Reasons to light a dot

void RemindController::OpenSign(Build_Bubble main, Build_Child child, Overlay overlay) {
    const bool isBubble = OpenType(main, child, overlay == Overlay::Once);
    // OpenType is true only for a main that has a building, so Find cannot return null here. A
    // player who is already inside needs no bubble, and the reason is not even recorded.
    if (isBubble && BubbleBuilding::Find(main)->IsEntered()) return;
    // Creates the entry on first use, which is why its two keys are written into it right after.
    SubTAB& tab = mSubTAB[main][child];
    tab.MainTAB = main;
    tab.ChildTAB = child;
    tab.OpenHint(overlay);
}

void RemindController::CloseSign(Build_Bubble main, Build_Child child, Overlay overlay) {
    // Looks up with Find, as [] would create an entry just to close it.
    auto* tabs = mSubTAB.Find(main);
    if (SubTAB* tab = tabs ? tabs->Find(child) : nullptr) tab->CloseHint(overlay);
}

bool RemindController::GetRemindState(Build_Bubble main, Build_Child child) const {
    const auto* tabs = mSubTAB.Find(main);
    const SubTAB* tab = tabs ? tabs->Find(child) : nullptr;
    return tab && tab->RemindState();
}

void RemindController::ResetOpenState() {
    for (auto& [main, tabs] : mSubTAB)
        for (auto& [child, tab] : tabs) tab.Refresh();
    // A feature that is locked can't be visited, so its "new" state ends here without a visit.
    EndNews([](const FirstVisit& visit) { return Features::IsLocked(visit.feature, 0); });
}

void RemindController::EnterBubble(Build_Bubble main, Build_Child child) {
    // Entering settles only the general reason, Subset_0. Other parts keep their dots until their
    // own reasons end.
    if (child != Build_Child::Subset_0 || !DirectlyClosed(main)) return;
    CloseSign(main, child, Overlay::Once);
    RemoveBuble(main);
}

void RemindController::RemoveBuble(Build_Bubble main) {
    if (MainTab* tab = mMainTabs.Find(main)) tab->CloseBubble();
    mBubbles.Remove(main);
}

// ---- Markers, which show the dots

MainTab& RemindController::Main(Build_Bubble main) {
    MainTab& tab = mMainTabs[main];
    tab.MainTAB = main;
    return tab;
}

// The tavern gets both a bubble and a dot, the shop only a bubble, and a feature without a
// building only a dot.
void RemindController::AddSign(engine::Node* plate, Build_Bubble main) {
    const BubbleBuilding* building = BubbleBuilding::Find(main);
    if (building) mBubbles.AddHolder(main, plate);
    if (!building || building->hasDot) CommonType(plate, main, false);
}

void RemindController::CommonType(engine::Node* itemGo, Build_Bubble main, bool isSub) {
    if (engine::Node* marker = itemGo ? itemGo->Find(kMarker) : nullptr)
        Main(main).AddMarker(marker, isSub);
    else
        Logger::LogErrorFormat("Alert is null   Build_Bubble:{0}", static_cast<int>(main));
}

void RemindController::CommonType(engine::Node* itemGo, Build_Bubble main, Build_Child child) {
    engine::Node* marker = itemGo ? itemGo->Find(kMarker) : nullptr;
    if (!marker) return;
    // Replaces an earlier marker of the same part, so one marker per part follows the events.
    Sign_Sub[main][child] = marker;
    const auto* tabs = mSubTAB.Find(main);
    // The reason may be older than the marker, so its state is sent again for the new one.
    if (const SubTAB* tab = tabs ? tabs->Find(child) : nullptr) tab->Send();
}

// ---- Events that light markers and bubbles

void RemindController::OnRemind_Sub(const RemindEvent::RemindStateEvent& event) {
    const auto [main, child, active, isBubbleReason, all, isOnlyBubbleLeft] = event;
    MainTab* known = mMainTabs.Find(main);
    // The red dot's reason is over but the bubble's remains: the part leaves the MainTab, and the
    // return skips the removal of the bubble below.
    if (isOnlyBubbleLeft && !active) {
        if (known) known->CloseHint(child, false, false);
        return;
    }
    const bool isBubble = OpenType(main, child, isBubbleReason);
    if (isBubble && active) mBubbles.Open(main);
    if (isBubble && !active) mBubbles.Remove(main);
    // Only a new reason creates a MainTab; the end of a reason for an unknown feature has nothing
    // to put out.
    if (active)
        Main(main).OpenHint(child, isBubble, all);
    else if (known)
        known->CloseHint(child, isBubble, all);
    const auto* markers = Sign_Sub.Find(main);
    const auto* marker = markers ? markers->Find(child) : nullptr;
    // The first test is for a part without an entry, the second for a marker whose node is gone.
    if (marker && *marker) (*marker)->SetActive(active);
}

// MainTab::Send fires this when a marker is added while a bubble is due. Open ignores a building
// that is already listed or entered.
void RemindController::OnOpenBubble(const RemindEvent::OpenBubbleEvent& event) { mBubbles.Open(event.Main); }

void RemindController::FirstTimeOpen(const RemindEvent::FirstTimeOpenEvent& event) {
    Main(event.Main).SetFirstTimeOpen(true);
}

}  // namespace VurHotfixRunTime
