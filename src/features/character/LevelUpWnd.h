#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows that the character has reached a new level: his attributes before and now, and the skills that new levels
// unlock. The window closes by itself.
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
