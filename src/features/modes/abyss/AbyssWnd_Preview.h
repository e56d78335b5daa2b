#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct TeamPlayer;
}

namespace VurHotfixRunTime {

namespace AbyssEvents {
struct L2C_AbyssRankEvent;
}

// Shows who has beaten the bosses of a floor: the first team, and the fastest ones.
class AbyssWnd_Preview final : public WindowBase {
public:
    void InitData(int floor) { mFloor = floor; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    using Team = std::vector<std::shared_ptr<Msg::TeamPlayer>>;
    void SelectBoss(int64_t boss);
    void OnRank(const AbyssEvents::L2C_AbyssRankEvent& event);
    void ShowKills();
    void ShowTeam(engine::Node* place, const Team& team);

    int mFloor = 0;
    Rows mBosses, mRanks;
};

}  // namespace VurHotfixRunTime
