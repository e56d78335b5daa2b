#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' building, a page of BuildingWnd. Beside the list of followers stand pages about the shown follower,
// each registered in its own file (ui/framework/TabPage.h): tab 0 is the book, then stars, weapon, skills, traits and
// inheriting. A page works like this:
//
//   void FollowWnd_Star::AfterShow() {
//       Listen<ClickRetinueCompoundEvent>(&FollowWnd_Star::Refresh);     // another follower is shown
//       Listen<RetinueUpdateEvent>(&FollowWnd_Star::OnUpdate);           // checks event.Is(kind, follower->RId())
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
