#pragma once
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

struct GuildBossBase;

namespace VurHotfixRunTime {

// Shows the bosses of the guild's current level, one at a time: figure, health and rewards. A button starts the fight
// with the boss whose turn it is.
class GuildBossWnd_BossWnd final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnNews();
    void BossInfo();
    void SelectBoss(int position);
    int BossCount() const;
    float HealthOf(int position) const;

    Rows mPages;
    ItemBoxes mParticipationAwards, mDefeatAwards;
    const ::GuildBossBase* mLevel = nullptr;
    std::pair<int, int> mCurrentBoss;  // level and place of the boss that is fought now
    bool mIsFinish = false;            // the guild has beaten the last level, which stays shown
    bool mIsAnswered = false;          // an answer came since the page was opened; before, older data is shown
    const WindowModel* mUnit = nullptr;
    int mKind = 0;  // MonsterId that mUnit shows
};

}  // namespace VurHotfixRunTime
