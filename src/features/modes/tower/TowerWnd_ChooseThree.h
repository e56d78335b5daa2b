#pragma once
#include "features/modes/tower/TowerEvent.h"
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

struct DailyTowerBase;

namespace VurHotfixRunTime {

// Shows a layer without a fight: the player picks one of three boons, and sees the state of his team.
class TowerWnd_ChooseThree final : public WindowBase {
public:
    void InitData(const DailyTowerBase* layer) { mDailyTowerBase = layer; }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void UpdateOneSecond(float time) override;

private:
    void OnTowerRandom(const TowerEvent::TowerRandomEvent& event);
    void ShowTeam();
    void Choose(int index, int boon);

    const DailyTowerBase* mDailyTowerBase = nullptr;
    Rows mMembers;
    UnitItems mHeads;
    int mSecondsWithout = 0;  // seconds without boons to choose from; -1: they are here
    SendOnce mChoosing;
};

}  // namespace VurHotfixRunTime
