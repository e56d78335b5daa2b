#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The town's notice board: the player's tasks, and what his followers can be sent out for.
class TaskWnd final : public TabWindowBase {
public:
    TaskWnd() { SetWindowType(EWindowType::Main); }
    void InitData(int tab) { mOpenTab = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    int mOpenTab = -1;
};

}  // namespace VurHotfixRunTime
