#include "features/guide/FunctionMessageWnd.h"

#include "features/guide/FunctionController.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FunctionMessageWnd, WindowBase>();
static const HubButton sButton{{.name = "Function", .press = [] { OpenWindow("FunctionMessageWnd"); }}};

void FunctionMessageWnd::AfterInit() {
    mFunctions.Use(Find("Content", Find("FunctionView")), Find("Function"), "SelectBg");
    mFunctions.OnSelect([this](int64_t id) { ShowNotice(static_cast<int>(id)); });
    RegisterEventClick("bgmask", [this] { Close(); });
}

void FunctionMessageWnd::AfterShow() {
    mFunctions.Fill(Game::Get<FunctionController>().Notice(), &FunctionBase::id,
                    [this](engine::Node* cell, const FunctionBase& row) {
                        SetIcon("Icon", EIconType::Item, row.icon, cell);
                        SetText("name", row.desc, cell);
                    });
    mFunctions.SelectFirst();
}

void FunctionMessageWnd::ShowNotice(int functionId) {
    const FunctionBase* row = FunctionBaseManager::instance().Find(functionId);
    SetText("Text_Content", row->functionDesc);
    if (const TaskBase* task = TaskBaseManager::instance().Find(row->taskId))
        SetText("Text_Lock", CommonHelper::Format(652, row->limit, task->name));
}

}  // namespace VurHotfixRunTime
