#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

struct BattleBase;

namespace VurHotfixRunTime {

// Shows the floors of a mystery realm, phase by phase; for the next floor its aim, rewards and price, and the way in.
class MysteryWnd_Info final : public WindowBase {
public:
    // Writes a number in capital numerals: 105 is 壹佰伍.
    static std::string NumberToChinese(int number);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct Phase {
        int StartStageIndex, EndStageIndex;  // floors, counted from 0; EndStageIndex is the last one
    };
    void Refresh();
    void ShowRecord();
    void ShowFloor(const BattleBase& floor);
    void ShowWays();
    void RefreshPhase();
    void OnPhase(int phase);
    void ShowTips(bool isShown);
    void OnFight();
    void Restart();
    const BattleBase* Floor(int stage) const;  // null after the last floor

    const BattleBase* mMysteryBase = nullptr;
    std::vector<Phase> m_Phases;
    std::optional<TagTool> mPhaseTags;
    Rows mFloors, mPreview;
    ItemBoxes mRewards;
    RowItems mPreviewRewards;
    std::array<CostLine, 2> mTickets;
};

}  // namespace VurHotfixRunTime
