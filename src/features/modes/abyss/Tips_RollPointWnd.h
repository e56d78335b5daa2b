#pragma once
#include <set>

#include "battle/fight/BattleQueue.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct RollEquipData;
struct RollInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Lets the player roll for what a boss has dropped, or pass; the highest number in the team wins. The run goes on when
// the last member has decided, or the player has closed the window.
class Tips_RollPointWnd final : public WindowBase {
public:
    Tips_RollPointWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(BattleQueue::Hold hold) { mHold = std::move(hold); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void ShowItem(engine::Node* row, int item);
    void ShowMember(engine::Node* place, const Msg::RollInfo& member, bool isBest);
    void OnStop();
    void OnRefused();
    void AskToClose();
    static std::vector<int> ItemsToRoll();
    void Choose(int item, bool isGiveUp);

    BattleQueue::Hold mHold;  // holds back what comes after the roll
    Rows mItems;
    RowItems mBoxes;
    std::set<int> mChosen;  // places of the items that the player has decided on, confirmed or not
};

}  // namespace VurHotfixRunTime
