#pragma once
#include "features/hub/AvatarInfo.h"
#include "features/hub/BuildingNames.h"
#include "features/hub/OfferButtons.h"
#include "features/hub/TownPet.h"
#include "ui/framework/WindowBase.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

// The hub over the town: shows who the player is, and a button for each feature. Buttons of locked features are hidden.
class MainWnd final : public WindowBase {
public:
    MainWnd() { SetWindowType(EWindowType::Main); }

    // Moves the upper buttons to their usual place (back) or away by width, while the task panel slides.
    void MoveAction(bool back, float time, float width);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;
    void UpdateOneSecond(float time) override;

private:
    void OnInfoChanged();
    void RefreshInfo();
    void RefreshButton(const HubButton::Options& button, engine::Node* node);
    void RefreshForecast();
    void RefreshDots();
    void RefreshGetInfo();
    void OnBagSettle();
    void OpenPanel();
    engine::Task<> WakeFeatures();
    void RefreshGreetings();
    void Greet(float deltaTime);
    void FillTown();

    bool mIsInfoStale = false;
    std::vector<std::pair<const HubButton::Options*, engine::Node*>> mButtons;
    AvatarInfo mAvatarInfo;
    BuildingNames mBuildingName;
    TownPet mPet;
    OfferButtons mOffers;
    WindowBase *mMission = nullptr, *mChat = nullptr, *mMoney = nullptr;
    int mPanelsOpened = 0;  // below 0 during the hub's first frames
    engine::Node* mTopButtons = nullptr;
    float InitialPosX = 0;
    bool mIsTownFilled = false;
    float mIdle = 0;  // seconds for which nothing has covered the town
    std::vector<const Greeting*> mGreetings;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
