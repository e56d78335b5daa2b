#include "features/tasks/TaskWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TaskWnd, WindowBase>();

void TaskWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void TaskWnd::InitSubWindow() { AddPages(Find("Info")); }

}  // namespace VurHotfixRunTime
