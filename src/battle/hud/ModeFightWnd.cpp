#include "battle/hud/ModeFightWnd.h"

#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/pages/FightMainWnd_OtherInfo.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "engine/Time.h"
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
    RegisterEventClick("Hosting", [this] { SwitchHosting(); });
    RegisterEventClick("Button_StateLeader", [this] { SwitchManual(); });
    RegisterEventClick("Button_Speed", [this] { SwitchSpeed(); });
    RegisterEventClick("Button_Exit", [this] { AskToLeave(); });
    RegisterEventClick("Chat", [this] {
        SetActive("New", false);
        OpenWindow("ChatWnd");
    });
}

void ModeFightWnd::InitSubWindow() {
    CreateChildWindow<FightMainWnd_RoleInfo>(Find("Fight"));
    CreateChildWindow<FightMainWnd_OtherInfo>(Find("ChildWnd"));
}

void ModeFightWnd::AfterShow() {
    Listen<FightingEvents::ReleaseSkillCountdownEvent>(&ModeFightWnd::OnCountdown);
    Listen<FightingEvents::FightingStartEvent>(&ModeFightWnd::OnFightingStart);
    Listen<ChatEvent::ChatBroadcastEvent>(&ModeFightWnd::OnChat);
    GetChildWindow<FightMainWnd_RoleInfo>()->InitData(false);
    GetChildWindow<FightMainWnd_RoleInfo>()->Show();
    GetChildWindow<FightMainWnd_OtherInfo>()->Show();
    SetActive("New", false);
    mNextChoice = 0;
    SetMode(FightMode::Of(mMode).FirstSetting);
}

// ---- Who decides

void ModeFightWnd::SetMode(SetModeType mode) {
    TellMode(mode);
    Fighting().mSetMode = mode;
    if (mode != SetModeType::Hosting) mByHand = mode;
    Game::EventMgr().FireNow(FightingCtrlEvents::SetModeChange{mode});
    Refresh();
}

void ModeFightWnd::Refresh() {
    SetActive("Active", Fighting().mSetMode == SetModeType::Hosting, Find("Hosting"));
    SetActive("FullManual", mByHand == SetModeType::FullManual);
    SetActive("SemiManual", mByHand != SetModeType::FullManual);
    SetText("Text_Speed", engine::Format("X{0}", Fighting().DiplaySpeed()));
}

void ModeFightWnd::SwitchHosting() {
    SetMode(Fighting().mSetMode == SetModeType::Hosting ? mByHand : SetModeType::Hosting);
}

// Hosting stays on: this is for the time after it.
void ModeFightWnd::SwitchManual() {
    mByHand = mByHand == SetModeType::FullManual ? SetModeType::SemiManual : SetModeType::FullManual;
    if (Fighting().mSetMode == SetModeType::Hosting) return Refresh();
    SetMode(mByHand);
}

void ModeFightWnd::SwitchSpeed() {
    constexpr int kSteps = 3;
    Fighting().SetSpeed(Fighting().Speed() % kSteps + 1);
    Refresh();
}

// While it is on, the server chooses half a second after each round.
void ModeFightWnd::OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event) {
    constexpr double kTimeToThink = 0.5;
    mNextChoice = event.CountDownTime > 0 ? engine::Time::UnscaledNow() + kTimeToThink : 0;
}

void ModeFightWnd::Update(float) {
    const bool isDue = mNextChoice > 0 && engine::Time::UnscaledNow() >= mNextChoice;
    if (!isDue || Fighting().mSetMode != SetModeType::Hosting) return;
    mNextChoice = 0;
    Fighting().ReqAutoChoose();
}

// ---- The rest

void ModeFightWnd::AskToLeave() {
    constexpr int kAsk = 702;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAsk), [this] {
        TellLeaving();
        Fighting().LeaveFight();
        Game::EventMgr().Fire(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
    });
}

// Who comes to a boss knows how to fight.
void ModeFightWnd::OnFightingStart() {
    if (!FightMode::Of(mMode).IsBoss) FightMainBaseWnd::Explain();
}

void ModeFightWnd::OnChat(const ChatEvent::ChatBroadcastEvent& event) {
    const auto* chat = Game::WindowsMgr().FindWindowByName("ChatWnd");
    if (event.Message->ChatEnv == ChannelType::Team) SetActive("New", !chat || !chat->IsVisible());
}

}  // namespace VurHotfixRunTime
