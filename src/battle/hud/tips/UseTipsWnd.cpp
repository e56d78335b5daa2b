#include "battle/hud/tips/UseTipsWnd.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "features/inventory/BagWndEvent.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<UseTipsWnd, WindowBase>();
static const SampleWindow<UseTipsWnd> sSample{"torch", "火把"};

void UseTipsWnd::InitData(const std::string& icon, const std::string& text) {
    IconName = icon;
    TextContener = text;
}

void UseTipsWnd::AfterInit() {
    RegisterEventClick("Close", [this] { Close(); });
}

// Shows the item until it is used, the player chooses something else, or the time to choose is over.
void UseTipsWnd::AfterShow() {
    SetText("ItemText", TextContener);
    SetIcon("Icon", EIconType::Item, IconName);
    Listen<BagWndEvent::BagUpdateData>(&UseTipsWnd::Close);
    Listen<FightMainSkillWndEvent::SelectSkillEvent>(&UseTipsWnd::Close);
    Listen<PveCampWndEvent::SelectSkillEvent>(&UseTipsWnd::Close);
    Listen<PveCampCtrlEvents::SrvNotifyPveCampStopEvent>(&UseTipsWnd::Close);
    Listen<FightingEvents::OperateFinishEvent>(&UseTipsWnd::Close);
    Listen<FightingEvents::ReleaseSkillCountdownEvent>(&UseTipsWnd::Close);
}

}  // namespace VurHotfixRunTime
