#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The town's notice board: the player's tasks, and what his followers can be sent out for.
class TaskWnd final : public TabWindowBase {
public:
    TaskWnd() { SetWindowType(EWindowType::Main); }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
};

}  // namespace VurHotfixRunTime
