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

// A layer with a fight: who waits there, what it brings, how the team is. From here the player fights, settles what he
// once climbed at once, or begins anew.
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
    int mRewardsOf = 0;  // the layer
    std::vector<std::shared_ptr<Msg::TowerMonsterState>> mWaiting;
    std::vector<const WindowModel*> mMonsters;  // their figures
    UnitItems mTeam;
    Rows mQuickRewards;  // by layer
    RowItems mQuickBoxes;
    SendOnce mPlay, mReset;
    bool mIsStale = false;  // drawn anew once, however much is told in a frame
};

}  // namespace VurHotfixRunTime
