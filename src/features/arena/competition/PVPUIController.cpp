#include "features/arena/competition/PVPUIController.h"

#include "battle/fight/FightingController.h"
#include "engine/Format.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/guide/FunctionController.h"
#include "features/teams/TeamController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/PVPRealCommands.h"
#include "protocol/PVPUICommands.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kModule = 15;  // the row of ModuleBase with the competition's hours
constexpr int kClosed = 701;

const AtLogin<L2C_PvpUIInfo, &PVPUIController::ReqPvpUIInfo> sAtLogin{48};
// Returns the time until the competition opens, such as "12:05"; empty except in the half hour before it opens.
std::string TimeToOpening() {
    const OpenHours hours = PVPUIController::Hours();
    if (hours.Now() != OpenHours::Phase::Soon) return "";
    const int64_t left = (hours.Next()->begin - HeartBeatController::MSecond() + 999) / 1000;
    return engine::Format("{0:D2}:{1:D2}", left / 60, left % 60);
}
bool IsCalling() {
    const auto phase = PVPUIController::Hours().Now();
    return phase == OpenHours::Phase::Soon || phase == OpenHours::Phase::Open;
}
const HubButton sButton{{.name = "Button_PK",
                         .press = [] { Game::Get<PVPUIController>().OpenWnd(0); },
                         .unlock = {{ClientBuildingType::Competition}},
                         .text = TimeToOpening,
                         .isCalling = IsCalling}};

const Provides sShow(Features::ShowCompetition, [](int tab) { Game::Get<PVPUIController>().OpenWnd(tab); });

}  // namespace

struct PVPUIController::Replies {
    using Me = PVPUIController;

    static void OnSearchEnd(Me& me) {
        me.mMatchSince = 0;
        Game::EventMgr().FireNow(PvpUIEvent::PvpMatchCancleEvent{});
    }

    static inline const Handlers sAll{
        On<L2C_PvpUIInfo>{[](Me& me, const std::shared_ptr<Msg::L2C_PvpUIInfo>& reply) {
            me.mInfo = reply;
            Game::EventMgr().FireNow(PvpUIEvent::PvpUIInfoEvent{});
            if (const auto tab = std::exchange(me.mOpenTab, std::nullopt)) OpenWindow("CompetitionWnd", *tab);
        }},
        On<L2C_PvpDisplaySet>{
            [](Me& me, const Msg::L2C_PvpDisplaySet& reply) {
                Records::Replace(me.mInfo, [&](Msg::L2C_PvpUIInfo& info) { info.Displays = reply.Displays; });
                Game::EventMgr().FireNow(PvpUIEvent::PvpFormationEvent{});
            },
        },
        On<L2C_PvpRank>{[](Me& me, const Msg::L2C_PvpRank& reply) {
            me.mPvpRankPlayers.assign(reply.Infos.begin(), reply.Infos.end());
            std::erase(me.mPvpRankPlayers, nullptr);
            Game::EventMgr().FireNow(PvpUIEvent::PvpRankEvent{});
        }},
        On<L2C_PvpMatchStart>{
            {.texts = {{Msg::ErrorCode::PvpIsClose, kClosed}}},
            [](Me& me, const auto&) {
                // Ends the search if the player has closed the window before the answer came.
                const WindowBase* hub = Game::WindowsMgr().FindWindowByName("CompetitionWnd");
                if (!hub || !hub->IsVisible()) return me.ReqPvpMatchCancle();
                me.mMatchSince = HeartBeatController::Second();
                Game::EventMgr().FireNow(PvpUIEvent::PvpMatchStartEvent{});
            },
        },
        // A refusal means that the search has already ended by itself.
        OnView<L2C_PvpMatchCancle>{
            [](Me& me, const auto&) { OnSearchEnd(me); },
            [](Me& me, const auto&) { OnSearchEnd(me); },
        },

        // ---- The server's messages in a duel
        // Begins the duel whatever the answer's result code is.
        On<L2C_PvpReadyCommand>{{.tellsRefusals = false, .isAll = true},
                                [](Me&, const auto&) { Game::EventMgr().FireNow(PvpUIEvent::PvpReadyEvent{}); }},
        On<L2C_PvpInfoCommand>{[](Me&, const std::shared_ptr<Msg::L2C_PvpInfo>& reply) {
            Game::EventMgr().FireNow(PvpUIEvent::PvpInfoEvent{reply});
        }},
        On<L2C_PvpSettleCommand>{
            {.isQuiet = true, .isAll = true},
            [](Me& me, const std::shared_ptr<Msg::L2C_PvpSettle>& notice) {
                me.mSettlement = notice;
                Game::Get<FightingController>().ShowResult(
                    EProcedureType::PvpReal, [notice] { Game::WindowsMgr().ShowWindow<PvPRealFinishWnd>(notice); });
                Game::EventMgr().FireNow(PvpUIEvent::PvpSettleEvent{notice});
            },
        },
        OnView<L2C_PvpSetModeCommand>{[](Me&, const auto&) {}},
        OnView<L2C_LeavePvpCommand>{[](Me&, const auto&) {}},
    };
};

void PVPUIController::Init() {
    ControllerBase::Init();
    if (!mInfo) mInfo = std::make_shared<Msg::L2C_PvpUIInfo>();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqPvpUIInfo(); });
    Listen<ProcedureEvents::TransProcedureArgs>(&PVPUIController::OnSceneTrans);
}

// Forgets the last duel's result when a new duel begins; ends the search for an opponent when another scene begins.
void PVPUIController::OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event) {
    if (event.NextProcedure == EProcedureType::PvpReal)
        mSettlement = nullptr;
    else
        EndSearch();
}

// Forgets the player's state in the competition. mInfo becomes an empty record, not null, as open windows read it.
void PVPUIController::Reset() {
    ControllerBase::Reset();
    mInfo = std::make_shared<Msg::L2C_PvpUIInfo>();
    mPvpRankPlayers.clear();
    mOpenTab.reset();
    mMatchSince = 0;
    mSettlement = nullptr;
}

int64_t PVPUIController::SecondsOfMatch() const {
    return MatchState() ? HeartBeatController::Second() - mMatchSince : 0;
}
OpenHours PVPUIController::Hours() { return OpenHours::OfModule(kModule); }

int PVPUIController::RankNum() const {
    const auto own =
        Records::Place(mPvpRankPlayers, &Msg::PvpRankPlayer::PlayerId, Game::Get<CharacterDataController>().UUID());
    return own == mPvpRankPlayers.end() ? 0 : static_cast<int>(own - mPvpRankPlayers.begin()) + 1;
}

// ---- Requests

void PVPUIController::ReqPvpUIInfo() { SendCommand<C2L_PvpUIInfo>(); }
void PVPUIController::OpenWnd(int tab) {
    mOpenTab = tab;
    ReqPvpUIInfo();
}
void PVPUIController::ReqPvpDisplaySet(const std::vector<int64_t>& displays) {
    SendCommand<C2L_PvpDisplaySet>([&](auto& request) { request.Displays = displays; });
}
void PVPUIController::ReqPvpRank() { SendCommand<C2L_PvpRank>(); }

void PVPUIController::ReqPvpMatchStart() {
    if (!mInfo->IsOpne) return TipsWnd::ShowText(kClosed);
    // A player in a team may not search: if the team set out during the duel, he would lose the duel.
    if (!Game::Get<TeamController>().CheckAlone()) return;
    AskAboutGap(
        mInfo->Displays, [] { OpenWindow("CompetitionWnd_Formation"); },
        [this] { mStart.SendAwaiting<L2C_PvpMatchStart>([] { SendCommand<C2L_PvpMatchStart>(); }); });
}
void PVPUIController::ReqPvpMatchCancle() { SendCommand<C2L_PvpMatchCancle>(); }
void PVPUIController::EndSearch() {
    if (MatchState()) ReqPvpMatchCancle();
}

// Tells the server that the duel's scene is loaded. The search is over.
void PVPUIController::C2L_PvpReady() {
    mMatchSince = 0;
    SendCommand<C2L_PvpReadyCommand>();
}
void PVPUIController::C2LPvpInfo() { SendCommand<C2L_PvpInfoCommand>(); }
void PVPUIController::C2L_LeavePvp() { SendCommand<C2L_LeavePvpCommand>(); }
void PVPUIController::C2L_PvpSetMode(Msg::SetModeType mode) {
    SendCommand<C2L_PvpSetModeCommand>([=](auto& request) { request.SetMode = mode; });
}

}  // namespace VurHotfixRunTime
