#include "features/modes/elite/BossMessageWnd.h"

#include "tables/catalogue/Battles.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BossMessageWnd, WindowBase>();

void BossMessageWnd::AfterInit() {
    RegisterEventClick("Button_Cloese", [this] { Close(); });
}

void BossMessageWnd::AfterShow() {
    if (!mBossBase) return;
    SetText("Text_Name", mBossBase->name);
    SetText("Text", mBossBase->description, Find("Words"));
}

}  // namespace VurHotfixRunTime
