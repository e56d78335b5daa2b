#pragma once
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/WaitButton.h"
#include "ui/tips/CardFigure.h"

namespace engine {
class RecyclingList;
}

namespace VurHotfixRunTime {

// The window of the season: each level's free reward and that of the pass, and the goals that bring experience.
class CombatTrialWnd final : public WindowExtendCreateUnit {
public:
    CombatTrialWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void Refresh();
    void RefreshLevel();
    void RefreshRewards();
    void RefreshTasks(int tab);
    void RefreshMoney();
    void ShowLevel(engine::Node* cell, int level);
    void ShowMilestone(int level);
    void OnBuyLv();
    void OnBuyingPrivileges();

    std::unique_ptr<TagTool> mTags;
    Showcase mPrize;
    engine::RecyclingList* mLevels = nullptr;
    int m_CurrentMark = 0;  // the level shown beside the list as the next milestone
    Rows mTasks;
    WaitButton mTakeAll;
};

}  // namespace VurHotfixRunTime
