#pragma once
#include <deque>

#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Two lines that tell how tasks go on, one for the run's and one for the player's own; each shows one text at a time.
class TipsTaskWnd final : public WindowBase {
public:
    // They follow what still waits.
    void InitData(const std::vector<std::string>& fightTips, const std::vector<std::string>& ownTips);

protected:
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    struct Line {
        const char* name;
        float lasts;  // seconds of a text
        float left = 0;
        std::deque<std::string> waiting = {};
    };
    std::array<Line, 2> mLines{Line{"Fight_Task", 2}, Line{"Individual_Task", 1.5f}};
};

}  // namespace VurHotfixRunTime
