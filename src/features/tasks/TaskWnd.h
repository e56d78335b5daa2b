#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The town's notice board: the player's tasks, and errands for his followers.
class TaskWnd final : public TabWindowBase {
public:
    TaskWnd() { SetWindowType(EWindowType::Main); }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
};

}  // namespace VurHotfixRunTime
