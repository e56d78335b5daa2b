#pragma once
#include "ui/framework/WindowBase.h"

struct AsideBase;

namespace VurHotfixRunTime {

// Shows a narrator's words line by line, and closes after the last line.
class PveAsideWnd final : public WindowBase {
public:
    PveAsideWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const ::AsideBase* aside) { mAsideBase = aside; }

protected:
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    const ::AsideBase* mAsideBase = nullptr;
    int mLines = 0, mLine = 0;
    float mSwitchTime = 0;
    int64_t mAsideID = 0;  // the sound of the narrator's voice
};

}  // namespace VurHotfixRunTime
