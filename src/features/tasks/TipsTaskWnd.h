#pragma once
#include <deque>

#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows, in two places, the progress of the run's mission and that of the player's tasks, line after line:
//
//   OpenWindow("TipsTaskWnd", runLines, ownLines);
class TipsTaskWnd final : public WindowBase {
public:
    using Lines = std::vector<std::string>;

    // Adds the lines after those that still wait.
    void InitData(const Lines& fightTips, const Lines& ownTips);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct Place {
        engine::Node* root = nullptr;
        float seconds = 0;  // how long each line is shown
        std::deque<std::string> waiting;
        bool isShowing = false;
    };
    void Add(Place& place, const Lines& lines);
    void ShowNext(Place& place);

    Place mFight_Task{.seconds = 2}, mIndividual_Task{.seconds = 1.5f};
};

}  // namespace VurHotfixRunTime
