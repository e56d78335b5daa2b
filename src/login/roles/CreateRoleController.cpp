#include "login/roles/CreateRoleController.h"

#include "clock/HeartBeatController.h"
#include "features/shops/recharge/RechargeController.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/LoginController.h"
#include "login/LoginEvents.h"
#include "login/ReconnectHelper.h"
#include "login/account/LoginWnd.h"
#include "login/account/Sdk_BackgroundWnd.h"
#include "login/roles/CreateRoleWnd.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/ErrorCode.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "startup/log/Logger.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode;

namespace {

constexpr int kNameTaken = 670;  // text id: the name is taken

const std::string& Token() { return Game::Get<LoginController>().Token; }

void CloseWaiting() { Game::WindowsMgr().CloseWindow<WaitingWnd>(); }

using Roles = std::vector<std::shared_ptr<Msg::CreatedRoleInfo>>;

bool AreSame(const Roles& some, const Roles& others) {
    const auto known = [](const auto& role) { return std::pair(role->PlayerId, role->RemoveTime); };
    return std::ranges::equal(some, others, {}, known, known);
}

}  // namespace

struct CreateRoleController::Replies {
    using Self = CreateRoleController;

    static inline const Handlers sAll{
        On<L2C_CheckLogin>{
            [](Self& me, const auto&) {
                Game::Get<HeartBeatController>().ReqGameServerTimeClock();
                if (!me.m_slecetRoleCallback) return me.ReqGetRole();
                std::exchange(me.m_slecetRoleCallback, nullptr)();
                Game::WindowsMgr().ShowWindow<WaitingWnd>();
            },
            [](Self&, const auto&) { ReconnectHelper::OnLoginRefused(); },
        },
        On<L2C_GetRoleCommand>{
            [](Self& me, const auto& reply) {
                const Roles before = std::exchange(me.CreatedRoleInfos, reply.RolesInfo);
                std::ranges::stable_sort(me.CreatedRoleInfos, std::greater(),
                                         [](const auto& role) { return std::pair(role->LastLoginTime, role->Level); });
                // A player whose connection broke while he was choosing goes on with his choice.
                const auto* choosing = Game::WindowsMgr().FindWindow<CreateRoleWnd>();
                if (choosing && choosing->IsVisible() && AreSame(before, me.CreatedRoleInfos)) return CloseWaiting();
                Game::WindowsMgr().ShowWindowThen<CreateRoleWnd>([](auto&) {
                    Game::WindowsMgr().CloseWindow<LoginWnd>();
                    Game::WindowsMgr().CloseWindow<sdk_Background>();
                    CloseWaiting();
                });
            },
            [](Self&, const auto&) { ReconnectHelper::OnLoginRefused(); },
        },
        On<L2C_CreateRoleCommand>{
            {.texts = {{ErrorCode::RoleCreateErr, kNameTaken}, {ErrorCode::IllegalWords, 658}}},
            [](Self& me, const auto& reply) {
                CloseWaiting();
                Game::WindowsMgr().CloseWindow<CreateRoleWnd>();
                me.ReqEnterGame(reply.PlayerId);
            },
            [](Self&, const auto&) { CloseWaiting(); },
        },
        On<L2C_DelRoleCommand>{
            {.texts = {{ErrorCode::HadGuild, 12161}, {ErrorCode::RemoveIsLimit, 12165}}},
            [](Self& me, const std::shared_ptr<Msg::L2C_DelRole>& reply) {
                using Msg::DelRoleType;
                if (reply->Dtype != DelRoleType::Check)
                    Records::Change(me.CreatedRoleInfos, &Msg::CreatedRoleInfo::PlayerId, reply->PlayerId,
                                    [&](auto& role) {
                                        role.RemoveTime = reply->Dtype == DelRoleType::Roldel ? reply->RemoveTime : 0;
                                    });
                Game::EventMgr().Fire(DelRoleEvent{reply, false, reply->PlayerId});
            },
        },
        // Opens no scene: the server tells in a later message which scene to open.
        On<L2C_EnterGameCommand>{
            [](Self&, const auto&) {
                Logger::Log("OnRspEnterGame Succeed!");
                ReconnectHelper::IsInGame = true;
                Game::Get<RechargeController>().SendMissedOrders();
            },
            [](Self& me, const auto&) {
                if (ReconnectHelper::OnEnterRefused()) return;
                // A player who came straight from the list of servers has no roles to choose from yet.
                const auto* roles = Game::WindowsMgr().FindWindow<CreateRoleWnd>();
                if (!roles || !roles->IsVisible()) me.ReqGetRole();
            },
        },
        On<L2C_ReEnterGame>{
            {.isQuiet = true},
            [](Self& me, const auto& reply) {
                me.HasNewLife = reply.TranferFlag;
                ReconnectHelper::ReEnterGameSucceed();
            },
            [](Self&, const auto& reply) { ReconnectHelper::ReEnterGameFail(reply.Token); },
        },
    };
};

void CreateRoleController::Reset() {
    ControllerBase::Reset();
    m_slecetRoleCallback = nullptr;
    HasNewLife = false;
}

// ---- Proving the login to the game server

bool CreateRoleController::ReqCheckLogin() {
    return SendCommand<C2L_CheckLogin>([](auto& message) { message.Token = Token(); });
}

// ---- Listing, creating and deleting roles

void CreateRoleController::ReqGetRole() {
    Logger::Log("ReqGetRole");
    SendCommand<C2L_GetRoleCommand>([](auto& message) { message.Token = Token(); });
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

void CreateRoleController::ReqDelRole(int64_t playerid, Msg::DelRoleType delRoleType) {
    SendCommand<C2L_DelRoleCommand>([&](auto& message) {
        message.PlayerId = playerid;
        message.Dtype = delRoleType;
    });
}

// ---- Entering the game

void CreateRoleController::ReqEnterGame(int64_t uuid) {
    Logger::Log("ReqEnterGame");
    if (uuid == 0 || Token().empty()) return;
    LastLoginRoleInfo::Write({Game::Get<LoginController>().UID, uuid});
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    SendCommand<C2L_EnterGameCommand>([&](auto& message) {
        message.PlayerId = uuid;
        message.Token = Token();
    });
}

void CreateRoleController::ReqReEnterGame(int64_t uuid, const std::string& token) {
    Logger::Log("ReqReEnterGame");
    SendCommand<C2L_ReEnterGame>([&](auto& message) {
        message.PlayerId = uuid;
        message.Token = token;
    });
}

}  // namespace VurHotfixRunTime
