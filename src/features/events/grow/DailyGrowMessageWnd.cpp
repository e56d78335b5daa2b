#include "features/events/grow/DailyGrowMessageWnd.h"

#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DailyGrowMessageWnd, WindowBase>();
static const SampleWindow<DailyGrowMessageWnd> sSample{
    [] { return Game::WindowsMgr().ShowWindow<DailyGrowMessageWnd>(DailyGrowBaseManager::instance().Find(2)); }};

void DailyGrowMessageWnd::AfterInit() {
    RegisterEventClick("Button_Cloese", [this] { Close(); });
}

void DailyGrowMessageWnd::AfterShow() {
    if (!mContentBase) return;
    SetText("TitleText", mContentBase->childTagName);
    SetText("Text_Content", mContentBase->checkDesc);
}

}  // namespace VurHotfixRunTime
