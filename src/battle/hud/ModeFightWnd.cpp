#include "battle/hud/ModeFightWnd.h"

#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/pages/FightMainWnd_OtherInfo.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "features/chat/ChatEvent.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

using Msg::SetModeType;

namespace {
FightingController& Fighting() { return Game::Get<FightingController>(); }
}  // namespace

void ModeFightWnd::AfterInit() {
    RegisterEventClick("Hosting", [] { Fighting().SwitchHosting(); });
    RegisterEventClick("Button_StateLeader", [this] { SwitchManual(); });
    RegisterEventClick("Button_Speed", [this] { SwitchSpeed(); });
    RegisterEventClick("Button_Exit", [this] { AskToLeave(); });
    RegisterEventClick("Chat", [this] {
        SetActive("New", false);
        OpenWindow("ChatWnd");
    });
}

void ModeFightWnd::InitSubWindow() {
    CreateChildWindow<FightMainWnd_RoleInfo>(Find("Fight"))->PreLoad();  // loads the page while the stage still loads
    CreateChildWindow<FightMainWnd_OtherInfo>(Find("ChildWnd"))->PreLoad();
}

void ModeFightWnd::AfterShow() {
    Listen<FightingCtrlEvents::SetModeChange>(&ModeFightWnd::Refresh);
    Listen<FightingEvents::FightingStartEvent>(&ModeFightWnd::OnFightingStart);
    Listen<ChatEvent::ChatBroadcastEvent>(&ModeFightWnd::OnChat);
    GetChildWindow<FightMainWnd_RoleInfo>()->InitData(false);
    GetChildWindow<FightMainWnd_RoleInfo>()->Show();
    GetChildWindow<FightMainWnd_OtherInfo>()->Show();
    SetActive("New", false);
    Fighting().TakeMode(mMode, FightMode::Of(mMode).FirstSetting, [this](SetModeType mode) { TellMode(mode); });
    Refresh();
}

void ModeFightWnd::BeforeClose() { Fighting().LeaveMode(mMode); }

// ---- The mode: who decides in the fight

void ModeFightWnd::Refresh() {
    const bool isFull = Fighting().ModeByHand() == SetModeType::FullManual;
    SetActive("Active", Fighting().Mode() == SetModeType::Hosting, Find("Hosting"));
    SetActive("FullManual", isFull);
    SetActive("SemiManual", !isFull);
    SetText("Text_Speed", engine::Format("X{0}", Fighting().DiplaySpeed()));
}

void ModeFightWnd::SwitchManual() {
    const bool isFull = Fighting().ModeByHand() == SetModeType::FullManual;
    Fighting().SetModeByHand(isFull ? SetModeType::SemiManual : SetModeType::FullManual);
    Refresh();
}

void ModeFightWnd::SwitchSpeed() {
    constexpr int kSteps = 3;
    Fighting().SetSpeed(Fighting().Speed() % kSteps + 1);
    Refresh();
}

// ---- Leaving the fight; its start; chat messages

void ModeFightWnd::AskToLeave() {
    constexpr int kAsk = 702;
    const bool isFighting = Fighting().Fight();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAsk), [this, isFighting] {
        if (isFighting && !Fighting().Fight()) return;  // the fight ended during the question: its result is shown
        TellLeaving();
        GoAway();
        // Leaves the fight after GoAway: a result that is already here can then fill the window that GoAway has opened.
        Fighting().LeaveFight();
    });
}

void ModeFightWnd::GoAway() { Game::EventMgr().Fire(ProcedureEvents::TransProcedureArgs{EProcedureType::House}); }

// Sends the mode again, as it may have changed before the server began the fight. Then starts a due guide, but not in
// boss fights.
void ModeFightWnd::OnFightingStart() {
    TellMode(Fighting().Mode());
    if (!FightMode::Of(mMode).IsBoss) FightMainBaseWnd::StartFightGuide();
}

void ModeFightWnd::OnChat(const ChatEvent::ChatBroadcastEvent& event) {
    const auto* chat = Game::WindowsMgr().FindWindowByName("ChatWnd");
    if (event.Message->ChatEnv == ChannelType::Team) SetActive("New", !chat || !chat->IsVisible());
}

}  // namespace VurHotfixRunTime
