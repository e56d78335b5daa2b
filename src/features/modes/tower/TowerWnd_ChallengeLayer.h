#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/items/ItemBox.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

struct DailyTowerBase;

namespace Msg {
struct TowerMonsterState;
}

namespace VurHotfixRunTime {

// Shows a layer with a fight: its monsters, its rewards and the state of the team. The player can fight, climb several
// layers at once without a fight, or begin the tower anew.
class TowerWnd_ChallengeLayer final : public WindowExtendCreateUnit {
public:
    void InitData(const DailyTowerBase* layer) { mDailyTowerBase = layer; }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void OnChange() { mIsStale = true; }
    void Refresh();
    void RefreshButtons();
    void RefreshRewards();
    void RefreshMonsters();
    void ShowMonster(engine::Node* place, const Msg::TowerMonsterState& monster);
    void RefreshTeam();
    void CountDown();
    void OpenQuickRewards(bool open);
    void ShowQuickRewards();
    void Fight();
    void AskForQuickFight();
    void AskForReset();

    const DailyTowerBase* mDailyTowerBase = nullptr;
    ItemBoxes mRewards;
    int mRewardsOf = 0;  // the layer whose rewards are shown
    std::vector<std::shared_ptr<Msg::TowerMonsterState>> mWaiting;
    std::vector<const WindowModel*> mMonsters;  // the figures of the monsters
    UnitItems mTeam;
    Rows mQuickRewards;  // one row for each layer
    RowItems mQuickBoxes;
    SendOnce mPlay, mReset;
    bool mIsStale = false;  // something has changed: the next frame draws the page anew, once for all changes
};

}  // namespace VurHotfixRunTime
