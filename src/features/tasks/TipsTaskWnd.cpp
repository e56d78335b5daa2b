#include "features/tasks/TipsTaskWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsTaskWnd, WindowBase>();
static const SampleWindow<TipsTaskWnd> sSample{std::vector<std::string>{"副本任务:击败井里的灯奴(1/2)"},
                                               std::vector<std::string>{"【支线】老秦的炉子 强化装备3次（2/3）"}};

void TipsTaskWnd::InitData(const std::vector<std::string>& fightTips, const std::vector<std::string>& ownTips) {
    const std::array tips{&fightTips, &ownTips};
    for (size_t line = 0; line < mLines.size(); ++line)
        mLines[line].waiting.insert(mLines[line].waiting.end(), tips[line]->begin(), tips[line]->end());
}

void TipsTaskWnd::AfterShow() { Update(0); }

void TipsTaskWnd::BeforeClose() {
    for (Line& line : mLines) {
        line.left = 0;
        line.waiting.clear();
    }
}

void TipsTaskWnd::Update(float deltaTime) {
    for (Line& line : mLines) {
        line.left -= deltaTime;
        if (line.left > 0) continue;
        engine::Node* node = Find(line.name);
        SetActive(node, !line.waiting.empty());
        if (line.waiting.empty()) continue;
        SetText("Text_Tips", line.waiting.front(), node);
        line.waiting.pop_front();
        line.left = line.lasts;
    }
}

}  // namespace VurHotfixRunTime
