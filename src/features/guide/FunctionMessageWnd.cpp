#include "features/guide/FunctionMessageWnd.h"

#include "features/guide/FunctionController.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FunctionMessageWnd, WindowBase>();

void FunctionMessageWnd::AfterInit() {
    mFunctions = UIGridTool(Find("Content", Find("FunctionView")), Find("Function"));
    RegisterEventClick(Find("bgmask"), [this] { Close(); });
}

void FunctionMessageWnd::AfterShow() {
    const auto& coming = Game::Get<FunctionController>().Notice();
    mFunctions.Fill(coming, [this](engine::Node* cell, const FunctionBase* row, int) {
        SetIcon(Find<engine::Image>("Icon", cell), EIconType::Item, row->icon);
        Find<engine::Text>("name", cell)->SetText(row->desc);
        mSelection.Bind(cell, row->id);
        RegisterEventClick(cell, [this, row] { ShowNotice(*row); });
    });
    if (!coming.empty()) ShowNotice(*coming.front());
}

void FunctionMessageWnd::ShowNotice(const FunctionBase& row) {
    mSelection.Select(row.id);
    Find<engine::Text>("Text_Content")->SetText(row.functionDesc);
    if (const TaskBase* task = TaskBaseManager::instance().Find(row.taskId))
        Find<engine::Text>("Text_Lock")->SetText(CommonHelper::Format(652, row.limit, task->name));
}

}  // namespace VurHotfixRunTime
