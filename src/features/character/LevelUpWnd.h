#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The character has risen: what he could do before, what he can do now, and the skill that the new level opens. It
// closes by itself.
class LevelUpWnd final : public WindowBase {
public:
    LevelUpWnd() { SetWindowType(EWindowType::SystemNotice); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void ShowLevel(const char* row, int level);

    float mPassTime = 0;
};

}  // namespace VurHotfixRunTime
