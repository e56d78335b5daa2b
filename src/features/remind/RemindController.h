#pragma once
#include "engine/Object.h"
#include "features/remind/BuildingBubbles.h"
#include "features/remind/MainTab.h"
#include "features/remind/RemindKeys.h"
#include "features/remind/SubTAB.h"
#include "framework/ControllerBase.h"
#include "framework/Game.h"
#include "startup/basics/Dictionary.h"

namespace VurHotfixRunTime {

struct FirstVisit;
namespace RemindEvent {
struct FirstTimeOpenEvent;
struct OpenBubbleEvent;
struct RemindStateEvent;
}  // namespace RemindEvent

// Lights red dots, and shows the bubbles over the town's buildings. Features add and remove reasons by key, windows add
// their markers for the same keys, in any order:
//
//   auto& remind = Game::Get<RemindController>();
//   remind.OpenSign(Build_Bubble::Welfare, Build_Child::Subset_3, Overlay::Once);    // a reward waits
//   remind.CommonType(Find("Tab3"), Build_Bubble::Welfare, Build_Child::Subset_3);   // its "Alert" shows that
class RemindController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- Reasons to light a red dot. It is lit while it has a reason and its feature is unlocked.
    void OpenSign(Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once);
    void CloseSign(Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once);
    void SetSign(bool open, Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once) {
        open ? OpenSign(main, child, overlay) : CloseSign(main, child, overlay);
    }
    bool GetRemindState(Build_Bubble main, Build_Child child) const;
    void ResetOpenState();  // checks anew which features are locked
    // Called when the player enters a building: removes its sign and its bubble.
    void EnterBubble(Build_Bubble main, Build_Child child = Build_Child::Subset_0);
    void RemoveBuble(Build_Bubble main);

    // ---- Markers: the child "Alert" of a widget.
    void AddSign(engine::Node* plate, Build_Bubble main);  // marks a building's plate, with its bubble if there is one
    void CommonType(engine::Node* itemGo, Build_Bubble main, bool isSub);  // isSub: adds another beside the main marker
    void CommonType(engine::Node* itemGo, Build_Bubble main, Build_Child child);

private:
    void OnRemind_Sub(const RemindEvent::RemindStateEvent& event);
    void OnOpenBubble(const RemindEvent::OpenBubbleEvent& event);
    void FirstTimeOpen(const RemindEvent::FirstTimeOpenEvent& event);
    MainTab& Main(Build_Bubble main);
    void EndNews(bool (*isOver)(const FirstVisit& visit));  // features for which isOver holds are no longer new

    Dictionary<Build_Bubble, Dictionary<Build_Child, SubTAB>> mSubTAB;
    Dictionary<Build_Bubble, Dictionary<Build_Child, engine::Ref<engine::Node>>> Sign_Sub;
    Dictionary<Build_Bubble, MainTab> mMainTabs;
    BuildingBubbles mBubbles;
};

// Marks a page's tab: {.mark = MarkTab<Build_Bubble::Skill, Build_Child::Subset_1>}; `true` as Child adds a marker
// for the whole feature.
template <Build_Bubble Main, auto Child>
void MarkTab(engine::Node* tab) {
    Game::Get<RemindController>().CommonType(tab, Main, Child);
}

}  // namespace VurHotfixRunTime
