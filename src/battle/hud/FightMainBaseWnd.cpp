#include "battle/hud/FightMainBaseWnd.h"

#include "battle/control/FightingEvents.h"
#include "battle/hud/FightMainWnd_Bag.h"
#include "battle/hud/FightMainWnd_OtherInfo.h"
#include "battle/hud/FightMainWnd_RoleInfo.h"
#include "engine/ui/Canvas.h"
#include "features/stories/StoryController.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainBaseWnd, WindowBase>();

void FightMainBaseWnd::AfterInit() {
    mTabs.emplace(Find("CB"), [this](auto&) { ShowTab(static_cast<ERTabType>(mTabs->GetSelectTagIndex())); });
    RegisterEventClick("Chat", [] { OpenWindow("ChatWnd"); });
}

void FightMainBaseWnd::InitSubWindow() {
    CreateChildWindow<FightMainWnd_RoleInfo>(Find("Fight"));
    CreateChildWindow<FightMainWnd_Bag>(Find("Bag"));
    CreateChildWindow<FightMainWnd_OtherInfo>(Find("ChildWnd"));
}

void FightMainBaseWnd::AfterShow() {
    GetChildWindow<FightMainWnd_RoleInfo>()->Show();
    GetChildWindow<FightMainWnd_Bag>()->Show();
    GetChildWindow<FightMainWnd_OtherInfo>()->Show();
    Game::Get<StoryController>().EnterTheCopy(true);
    ShowTab(ERTabType::Map);
    ShowMovingTips(false);
    setCanvas(0);
    Listen<FightingEvents::FightingStartEvent>(&FightMainBaseWnd::OnFightingStart);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainBaseWnd::OnFightingFinish);
}

void FightMainBaseWnd::OnFightingStart() { ShowTab(ERTabType::Bag); }
void FightMainBaseWnd::OnFightingFinish() { ShowTab(ERTabType::Map); }

void FightMainBaseWnd::ShowTab(ERTabType tab) {
    mTabs->Select(static_cast<int>(tab));
    SetActive("Map", tab == ERTabType::Map);
    SetActive("Bag", tab == ERTabType::Bag);
}

void FightMainBaseWnd::setCanvas(int order) {
    if (auto* canvas = Find<engine::Canvas>("Chat")) canvas->sortingOrder = Order() + order + 1;
}

}  // namespace VurHotfixRunTime
