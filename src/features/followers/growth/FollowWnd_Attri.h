#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/HoldToFeed.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The page of the shown follower's attributes, his skills, and the books that he reads as long as the button is held.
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
    int64_t mReader = 0;  // RId of the follower who was given the last books
    int mExp = 0;         // experience from each of these books
};

}  // namespace VurHotfixRunTime
