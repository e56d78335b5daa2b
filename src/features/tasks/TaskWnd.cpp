#include "features/tasks/TaskWnd.h"

#include "features/guide/FunctionController.h"
#include "features/tasks/TaskWndPlot.h"
#include "startup/Pending.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TaskWnd, WindowBase>();

void TaskWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick(Find("Button_Close"), [this] { Close(); });
}

void TaskWnd::InitSubWindow() {
    AddRelation(0, CreateChildWindow<TaskWndPlot>(Find("Info")));
    Pending("DispatchTaskWnd::Show");  // AddRelation(1, ...)
}

void TaskWnd::AfterShow() {
    Reset();
    TabIndex(std::max(mOpenTab, 0));
    SetActive(Find("Tag")->Child(1), Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Npc, 2));
}

}  // namespace VurHotfixRunTime
