#pragma once
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

// Shows one goal of a list: its text, its rewards, and one button for what comes next: the way there, the claim, or the
// sign that the goal is done. The node is made from the shared template GoalRow, or from any other when `names` has its
// children's names; those that are missing are skipped.
//
//   std::ranges::stable_sort(goals, {}, &Goal::Order);                          // unless the table's order counts
//   mGoals.Fill(goals, [](engine::Node* row, const Goal& goal) { GoalRow::Show(row, goal); });
class GoalRow final : public engine::Component {
public:
    struct Goal {
        int Order() const { return ClaimOrder(state); }

        std::string name, text;
        EClaim state = EClaim::NotYet;
        int reward = 0;  // a row of RewardBase
        std::function<void()> claim;
        std::function<void()> go;  // goes where the player can reach the goal; null: no button
    };
    struct Names {
        const char* name = "ActNameText";
        const char* text = "ActGoalText";
        const char* rewards = "ItemView";  // a grid with the cell "Item"; or a single cell
        const char* go = "Button_Go";
        const char* claim = "Button_Reward";
        const char* taken = "Button_Prize";
    };
    static void Show(engine::Node* row, const Goal& goal) { Show(row, goal, Names()); }
    static void Show(engine::Node* row, const Goal& goal, const Names& names);

    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<GoalRow>(); }
    void OnEnable() override { ShowRewards(); }
    void OnDisable() override { mItems.Clear(); }

private:
    void ShowRewards();

    int mReward = 0;
    ItemBoxes mItems;
    WaitButton mClaiming;
};

}  // namespace VurHotfixRunTime
