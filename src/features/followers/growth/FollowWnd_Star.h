#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class RetinueInfo;
class WndPlayEffectComponent;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The page of the shown follower's stars: a constellation that he lights star by star, the next step's gains and price.
class FollowWnd_Star final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void ShowFollower();
    void RefreshStarInfo();
    void UpgradeMaterial();
    void SevenStarAlignment(const RetinueInfo& follower);
    void StarLine(int steps, int ofSteps);
    void RefreshAttri(const RetinueInfo& follower);
    void ShowNewStar(const RetinueInfo& follower);
    void OnSureBtn();
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);

    UIGridTool mMaterials, mTicks;
    std::vector<std::unique_ptr<CostLine>> mCosts;  // one for each material
    Rows mAttris;                                   // rows by attribute type
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
    float mNoticeIn = 0;  // seconds until a new star is announced
    int mRisen = 0;       // unit id of the follower who has won the star
};

}  // namespace VurHotfixRunTime
