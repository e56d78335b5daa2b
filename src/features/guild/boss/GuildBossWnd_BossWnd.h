#pragma once
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

struct GuildBossBase;

namespace VurHotfixRunTime {

// The bosses of the level that the guild is at, one at a time: its figure and health, what it brings, and the way to
// the one that is up.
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
    std::pair<int, int> mUp;   // the level and place of the boss that is up
    bool mIsFinish = false;    // the last level is over: the guild's last one is shown
    bool mIsAnswered = false;  // since the page was opened, which shows what is known until then
    const WindowModel* mUnit = nullptr;
    int mKind = 0;  // whom mUnit shows
};

}  // namespace VurHotfixRunTime
