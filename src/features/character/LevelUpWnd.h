#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The character has risen: what he could do before, what he can do now, and the skills that the new levels open. It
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
    void ShowSkills(int first, int last);

    Rows mSkills;
    float mPassTime = 0;
};

}  // namespace VurHotfixRunTime
