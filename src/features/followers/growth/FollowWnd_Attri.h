#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/HoldToFeed.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The shown follower: what he can do, his skills, and the books from which he learns as long as the button is held.
class FollowWnd_Attri final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mExpItems.Stop(); }

private:
    void RefreshInfo();
    void RefreshAtrri(const RetinueInfo& follower);
    void RefreshSkill(const RetinueInfo& follower);
    int UseExp(int portion);
    void OfferBooks(const RetinueInfo& follower);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);

    Rows mSkills;
    FoodRow mExpItems;
    HoldToFeed mFeeding;
    int64_t mReader = 0;  // who learns from the last portion
    int mExp = 0;         // of one book of it
};

}  // namespace VurHotfixRunTime
