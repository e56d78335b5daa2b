#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' building, a page of the buildings' window. Beside the list of followers stand the pages on the shown
// one, which their features add (ui/framework/TabPage.h): tab 0 his book, then stars, weapon, skills, traits and
// inheriting. How such a page works:
//
//   void FollowWnd_Star::AfterShow() {
//       Listen<ClickRetinueCompoundEvent>(&FollowWnd_Star::Refresh);     // another one is shown
//       Listen<RetinueUpdateEvent>(&FollowWnd_Star::OnUpdate);           // event.Is(kind, follower->RId()): he changed
//       Refresh();                                                       // reads RetinueController::ShowRetinueInfo()
//   }
class Building_FollowBuilding final : public TabWindowBase {
public:
    enum Tab { Illustration, Star, Weapon, Skill, Character, Inherit };

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static bool IsTabShown(int tab, WindowBase* page);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);
    void ToWeaponWnd() { TabIndex(Weapon); }
};

}  // namespace VurHotfixRunTime
