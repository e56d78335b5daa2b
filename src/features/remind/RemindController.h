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

// Red dots, and the bubbles over the town's buildings. Features give and take reasons by key, windows hang their
// markers on the same keys; neither needs the other first:
//
//   auto& remind = Game::Get<RemindController>();
//   remind.OpenSign(Build_Bubble::Welfare, Build_Child::Subset_3, Overlay::Once);    // a reward waits
//   remind.CommonType(Find("Tab3"), Build_Bubble::Welfare, Build_Child::Subset_3);   // its "Alert" shows that
class RemindController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- Reasons. A dot is lit while one is given and its feature is unlocked.
    void OpenSign(Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once);
    void CloseSign(Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once);
    void SetSign(bool open, Build_Bubble main, Build_Child child, Overlay overlay = Overlay::Once) {
        open ? OpenSign(main, child, overlay) : CloseSign(main, child, overlay);
    }
    bool GetRemindState(Build_Bubble main, Build_Child child) const;
    void ResetOpenState();  // what is locked may have been unlocked, and the other way round
    // The player enters a building: it need not call him any more.
    void EnterBubble(Build_Bubble main, Build_Child child = Build_Child::Subset_0);
    void RemoveBuble(Build_Bubble main);

    // ---- Markers: the child "Alert" of a widget.
    void AddSign(engine::Node* plate, Build_Bubble main);  // of a building, with its bubble if it has one
    void CommonType(engine::Node* itemGo, Build_Bubble main, bool isSub);  // isSub: one more beside the main marker
    void CommonType(engine::Node* itemGo, Build_Bubble main, Build_Child child);

private:
    void OnRemind_Sub(const RemindEvent::RemindStateEvent& event);
    void OnOpenBubble(const RemindEvent::OpenBubbleEvent& event);
    void FirstTimeOpen(const RemindEvent::FirstTimeOpenEvent& event);
    MainTab& Main(Build_Bubble main);
    void EndNews(bool (*isOver)(const FirstVisit& visit));  // of features that were new until then

    Dictionary<Build_Bubble, Dictionary<Build_Child, SubTAB>> mSubTAB;
    Dictionary<Build_Bubble, Dictionary<Build_Child, engine::Ref<engine::Node>>> Sign_Sub;
    Dictionary<Build_Bubble, MainTab> mMainTabs;
    BuildingBubbles mBubbles;
};

// How a page's tab is marked: {.mark = MarkTab<Build_Bubble::Skill, Build_Child::Subset_1>}; `true` as one more beside
// the main marker.
template <Build_Bubble Main, auto Child>
void MarkTab(engine::Node* tab) {
    Game::Get<RemindController>().CommonType(tab, Main, Child);
}

}  // namespace VurHotfixRunTime
