#include "battle/hud/pages/FightMainWnd_Functions.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FormationWnd.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Shown.h"
#include "features/dungeons/ChapterController.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "features/settings/GMController.h"
#include "features/stories/GossipController.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/shared/OpenWindow.h"
#include "ui/widgets/UIHelper.h"
#include "world/builders/ProcedureTypes.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_Functions, WindowBase>();
static const auto sDuel = Describe<PVPRealFightMainWnd_Functions, WindowBase>();

namespace {

using Msg::SetModeType;

PveBattleController& Run() { return Game::Get<PveBattleController>(); }
FightingController& Fighting() { return Game::Get<FightingController>(); }
bool IsCamping() { return Game::Get<PveCampController>().IsCamping; }

}  // namespace

void FightMainWnd_Functions::AfterInit() {
    RegisterEventClick("Button_Friend", [] { OpenWindow("FriendWnd"); });
    RegisterEventClick("Button_Gossip", [] { OpenWindow("MessageTipsWnd_Gossip"); });
    RegisterEventClick("Button_Carriage", [] { OpenWindow("CarriageWnd"); });
    RegisterEventClick("Button_GM", [] { OpenWindow("GMWnd"); });
    RegisterEventClick("Hosting", [this] { SwitchMode([] { Fighting().SwitchHosting(); }); });
    RegisterEventClick("Button_StateLeader", [this] {
        const bool isFull = Fighting().Mode() == SetModeType::FullManual;
        SwitchMode([=] { Fighting().SetMode(isFull ? SetModeType::SemiManual : SetModeType::FullManual); });
    });
    RegisterEventClick("Button_Speed", [this] { SwitchSpeed(); });
    RegisterEventClick("Button_Leader", &FightMainWnd_Functions::ApplyForLeader);
    RegisterEventClick("Button_Team", &FightMainWnd_Functions::OpenFormation);
    RegisterEventClick("Button_Camp", [this] { AskToCamp(); });
    Game::Get<RemindController>().CommonType(Find("Button_Friend"), Build_Bubble::Friend, true);
}

void FightMainWnd_Functions::AfterShow() {
    // NoticeStartFightEvent fires before a fight loads, FightingStartEvent when the fight can be seen.
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&FightMainWnd_Functions::Refresh);
    Listen<FightingEvents::FightingStartEvent>(&FightMainWnd_Functions::Refresh);
    Listen<FightingEvents::FightingFinishEvent>(&FightMainWnd_Functions::Refresh);
    Listen<FightingCtrlEvents::SetModeChange>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoomEvent>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoadEvent>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent>(&FightMainWnd_Functions::Refresh);
    Listen<PveBattleCtrlEvents::L2C_ApplyLeaderEvent>(&FightMainWnd_Functions::OnApplyLeader);
    Listen<PveBattleCtrlEvents::SettledEvent>(&FightMainWnd_Functions::EndQuestion);
    constexpr int kTeaches = 1004;  // row of BattleBase
    SetActive("Hosting", Game::Get<ChapterController>().BattleStatus(kTeaches));
    SetActive("Button_Friend", Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Friend));
    SetActive("Button_GM", Game::Get<GMController>().OpenGm);
    Game::Get<GossipController>().BottonState(Find("Button_Gossip"));
    const auto own = Run().OwnerData();
    mNextApply = own ? own->ApplyTime : 0;
    // Sends the current mode to the server, which may remember another one from an earlier connection or run.
    Fighting().TakeMode(EProcedureType::Pve, Fighting().Mode(), [](SetModeType mode) { Run().C2LSetMode(mode); });
    Refresh();
}

void FightMainWnd_Functions::BeforeClose() {
    EndQuestion();
    Fighting().LeaveMode(EProcedureType::Pve);
}

void FightMainWnd_Functions::Refresh() {
    const bool isFighting = Fighting().Fight();
    SetActive("RT", !isFighting);
    if (isFighting) EndQuestion();

    const bool isFree = !Fighting().isGuide;  // false in the tutorial dungeon, where mode and speed are fixed
    const SetModeType mode = Fighting().Mode();
    SetActive("Active", mode == SetModeType::Hosting, Find("Hosting"));
    SetActive("Button_StateLeader", isFree && Run().IsLeader());
    SetActive("FullManual", mode == SetModeType::FullManual);
    SetActive("SemiManual", mode != SetModeType::FullManual);
    SetActive("Button_Speed", isFree);
    SetText("Text_Speed", engine::Format("X{0}", Fighting().DiplaySpeed()));
    engine::SetOpacity(Find("Button_Speed"), Fighting().isTeam ? 0.5f : 1);

    const auto own = Run().OwnerData();
    const bool isLeading = Run().IsLeader();
    SetActive("Button_Leader", own && !isLeading && !isFighting);
    ShowCooldown();
    SetActive("Button_Team", isLeading && !isFighting);
    SetActive("Button_Camp", !isFighting);
    const bool canCamp = Run().CampLeftCount() >= 1 && Run().IsInRoom();
    UIHelper::GreyImage(Find<engine::Image>("Image_Camp"), !canCamp);
    SetText("Text_LeftCount", Run().CampLeftCount());
    for (const char* button : HiddenButtons()) SetActive(button, false);
}

std::span<const char* const> PVPRealFightMainWnd_Functions::HiddenButtons() const {
    static constexpr const char* kButtons[]{"Button_Speed", "Button_Gossip", "Button_Friend", "Hosting"};
    return kButtons;
}

// ---- Mode and speed of fights

void FightMainWnd_Functions::SwitchMode(const std::function<void()>& change) {
    constexpr int kTooFast = 31006, kOrThis = 31096;
    constexpr float kPause = 0.5f;
    if (!mMayChange)
        return TipsWnd::ShowTips(CommonHelper::GetTranslate(kTooFast, CommonHelper::GetTranslate(kOrThis)));
    mMayChange.Start(kPause);
    change();
    Refresh();
}

void FightMainWnd_Functions::SwitchSpeed() {
    constexpr int kFixedHere = 964, kSteps = 3;
    if (Fighting().isTeam) return TipsWnd::ShowText(kFixedHere);
    Fighting().SetSpeed(Fighting().Speed() % kSteps + 1);
    Refresh();
}

// ---- The team's leader and formation

void FightMainWnd_Functions::ApplyForLeader() {
    constexpr int kNotNow = 829;
    if (IsCamping()) return TipsWnd::ShowText(kNotNow);
    Run().C2LApplyLeader();
}

void FightMainWnd_Functions::OnApplyLeader(const PveBattleCtrlEvents::L2C_ApplyLeaderEvent& event) {
    mNextApply = event.Data->Time;
    ShowCooldown();
}

// Counts down the time until the player may ask for the lead again. Called after every fight, as a fight hides the
// button and thereby stops the countdown.
void FightMainWnd_Functions::ShowCooldown() {
    CountDownTo(
        Find<engine::Text>("Cooldown"), mNextApply, [this] { SetText("Cooldown", ""); },
        [](int64_t left) { return engine::Format("{0:00}:{1:00}", left / 60 % 60, left % 60); });
}

void FightMainWnd_Functions::OpenFormation() {
    constexpr int kNotNow = 930;
    if (IsCamping()) return TipsWnd::ShowText(kNotNow);
    Game::WindowsMgr().ShowWindow<FormationWnd>();
}

void FightMainWnd_Functions::AskToCamp() {
    constexpr int kCamping = 931, kAsk = 466;
    if (IsCamping()) return TipsWnd::ShowText(kCamping);
    mQuestion = HoldQuestion(CommonHelper::GetTranslate(kAsk), [] {
        constexpr int kInFight = 406, kOnlyInRooms = 357, kUsedUp = 359, kOnlyTheLeader = 358;
        if (PveBattleController::IsFighting()) return TipsWnd::ShowText(kInFight);
        if (!Run().IsInRoom()) return TipsWnd::ShowText(kOnlyInRooms);
        if (Run().CampLeftCount() < 1) return TipsWnd::ShowText(kUsedUp);
        if (!Run().IsLeader()) return TipsWnd::ShowText(kOnlyTheLeader);
        Game::Get<PveCampController>().ReqCampStart();
    });
}

}  // namespace VurHotfixRunTime
