#include "login/CreateRoleController.h"

#include "clock/HeartBeatController.h"
#include "features/guide/GuideController.h"
#include "features/shops/RechargeController.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "login/CreateRoleWnd.h"
#include "login/IntroductionWnd.h"
#include "login/LoginController.h"
#include "login/LoginEvents.h"
#include "login/LoginWnd.h"
#include "login/ReconnectHelper.h"
#include "login/Sdk_BackgroundWnd.h"
#include "protocol/CreateRoleCommands.h"
#include "startup/Game.h"
#include "startup/Logger.h"
#include "startup/PlatformBase.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

struct CreateRoleController::Replies {
    static inline const OnCommand<&CreateRoleController::OnRspCheckLogin> sCheckLogin;
    static inline const OnCommand<&CreateRoleController::OnRspGetRole> sGetRole;
    static inline const OnCommand<&CreateRoleController::OnRspCreateRole> sCreateRole;
    static inline const OnCommand<&CreateRoleController::OnRspDelRole> sDelRole;
    static inline const OnCommand<&CreateRoleController::OnRspEnterGame> sEnterGame;
    static inline const OnCommand<&CreateRoleController::OnRspReEnterGame> sReEnterGame;
};

namespace {

const std::string& Token() { return Game::Get<LoginController>().Token; }

}  // namespace

void CreateRoleController::Reset() {
    ControllerBase::Reset();
    m_slecetRoleCallback = nullptr;
}

// ---- The login at this server

bool CreateRoleController::ReqCheckLogin() {
    return SendCommand<C2L_CheckLogin>([](auto& message) { message.Token = Token(); });
}

void CreateRoleController::OnRspCheckLogin(const L2C_CheckLogin& reply) {
    if (reply.Data->Result != 0) {
        Logger::LogErrorFormat("OnRspCheckLogin Result = {0}", reply.Data->Result);
        ReconnectHelper::EnterRefused();
        return;
    }
    Game::Get<HeartBeatController>().ReqGameServerTimeClock();
    if (!m_slecetRoleCallback) return ReqGetRole();
    std::exchange(m_slecetRoleCallback, nullptr)();
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
}

// ---- Roles

void CreateRoleController::ReqGetRole() {
    Logger::Log("ReqGetRole");
    SendCommand<C2L_GetRoleCommand>([](auto& message) { message.Token = Token(); });
}

void CreateRoleController::OnRspGetRole(const L2C_GetRoleCommand& reply) {
    if (reply.Data->Result != 0) {
        Logger::LogErrorFormat("OnRspGetRole Result = {0}", reply.Data->Result);
        ReconnectHelper::EnterRefused();
        return;
    }
    Logger::LogFormat("OnRspGetRole Count = {0}", reply.Data->RolesInfo.size());
    CreatedRoleInfos = reply.Data->RolesInfo;
    std::ranges::stable_sort(CreatedRoleInfos, std::greater(),
                             [](const auto& role) { return std::pair(role->LastLoginTime, role->Level); });
    Game::WindowsMgr().ShowWindowThen<CreateRoleWnd>([](auto&) {
        Game::WindowsMgr().CloseWindow<LoginWnd>();
        Game::WindowsMgr().CloseWindow<sdk_Background>();
        Game::WindowsMgr().CloseWindow<WaitingWnd>();
    });
}

void CreateRoleController::ReqCreateRole(uint32_t unitID, const std::string& name) {
    Logger::LogFormat("ReqCreateRole unitID = {0} name = {1}", unitID, name);
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    SendCommand<C2L_CreateRoleCommand>([&](auto& message) {
        message.Role = unitID;
        message.Name = name;
        message.Token = Token();
        message.SdkId = static_cast<Msg::SdkId>(VurBaseFramework::Game::platform().SdkType);
    });
}

void CreateRoleController::OnRspCreateRole(const L2C_CreateRoleCommand& reply) {
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    switch (reply.Data->Result) {
        case 0:
            Logger::LogFormat("OnRspCreateRole playerID = {0}", reply.Data->PlayerId);
            Game::WindowsMgr().CloseWindow<CreateRoleWnd>();
            return ReqEnterGame(reply.Data->PlayerId);
        case 10083: return TipsWnd::ShowText(670);  // the name is taken
        case 10048: return TipsWnd::ShowText(658);  // the name is not allowed
        default: Logger::LogErrorFormat("OnRspCreateRole Result = {0}", reply.Data->Result);
    }
}

void CreateRoleController::ReqDelRole(int64_t playerid, Msg::DelRoleType delRoleType) {
    SendCommand<C2L_DelRoleCommand>([&](auto& message) {
        message.PlayerId = playerid;
        message.Dtype = delRoleType;
    });
}

void CreateRoleController::OnRspDelRole(const L2C_DelRoleCommand& reply) {
    const auto& answer = *reply.Data;
    if (answer.Result == 10066) return TipsWnd::ShowText(12161);  // still in a guild
    if (answer.Result == 10208) return TipsWnd::ShowText(12165);  // too many deletions
    if (answer.Result != 0) return Logger::LogErrorFormat("OnRspDelRole Result={0}", answer.Result);
    const auto role =
        std::ranges::find(CreatedRoleInfos, answer.PlayerId, [](const auto& one) { return one->PlayerId; });
    if (role != CreatedRoleInfos.end() && answer.Dtype != Msg::DelRoleType::Check)
        (*role)->RemoveTime = answer.Dtype == Msg::DelRoleType::Roldel ? answer.RemoveTime : 0;
    Game::EventMgr().Fire(DelRoleEvent{reply.Data, false, answer.PlayerId});
}

// ---- Into the game

void CreateRoleController::ReqEnterGame(int64_t uuid) {
    Logger::Log("ReqEnterGame");
    if (uuid == 0 || Token().empty()) return;
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    SendCommand<C2L_EnterGameCommand>([&](auto& message) {
        message.PlayerId = uuid;
        message.Token = Token();
    });
}

// The server's notice of a scene moves the player on.
void CreateRoleController::OnRspEnterGame(const L2C_EnterGameCommand& reply) {
    if (reply.Data->Result == 0) {
        Logger::Log("OnRspEnterGame Succeed!");
        ReconnectHelper::IsInGame = true;
        return Game::Get<RechargeController>().SendMissOrder();
    }
    Logger::LogErrorFormat("OnRspEnterGame Result = {0}", reply.Data->Result);
    if (ReconnectHelper::EnterRefused()) return;
    // Who came straight from the list of servers has no roles to choose from yet.
    const auto* roles = Game::WindowsMgr().FindWindow<CreateRoleWnd>();
    if (!roles || !roles->IsVisible()) ReqGetRole();
}

void CreateRoleController::ReqReEnterGame(int64_t uuid, const std::string& token) {
    Logger::Log("ReqReEnterGame");
    SendCommand<C2L_ReEnterGame>([&](auto& message) {
        message.PlayerId = uuid;
        message.Token = token;
    });
}

void CreateRoleController::OnRspReEnterGame(const L2C_ReEnterGame& reply) {
    Logger::LogFormat("OnRspReEnterGame result -> {0}", reply.Data->Result);
    if (reply.Data->Result != 0) return ReconnectHelper::ReEnterGameFail(reply);
    if (!reply.Data->TranferFlag) return ReconnectHelper::ReEnterGameSucceed();
    auto& guide = Game::Get<GuideController>();
    if (guide.CheckAndStartActionGuide(EActionGuideType::FirstTransfer))
        guide.ReqActionGuideDone(EActionGuideType::FirstTransfer);
    Game::WindowsMgr().CloseWindow<WaitingWnd>();  // it would cover the introduction
    Game::WindowsMgr().ShowWindow<IntroductionWnd>(0);
}

}  // namespace VurHotfixRunTime
