#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace ManorEvent {
struct LandEffectEvent;
}

// The window over a farm: whose farm it is, what the player may still do there, his seeds, his friends' farms.
class FarmBaseWnd final : public WindowBase {
public:
    FarmBaseWnd() { SetWindowType(EWindowType::Main); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void UpdateOneSecond(float time) override;

private:
    enum Tab { Crops, Friends };
    void VerticalChange();
    void RefreshCrops();
    void RefreshFriends();
    void RefreshMoney();
    void RefreshFarm();
    void RefreshDailyCounts();
    void GoTo(int64_t playerId);
    void GoHome();
    void OnEntered();
    void OnLandEffect(const ManorEvent::LandEffectEvent& event);

    std::optional<TagTool> mTags;
    ItemList mItemVertical;
    Rows mFriVertical;
    WndPlayEffectComponent* mEffects = nullptr;
    SendOnce mGoing;  // requests to enter another farm
};

}  // namespace VurHotfixRunTime
