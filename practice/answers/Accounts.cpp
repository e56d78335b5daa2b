// Module 1: accounts and the list of servers.
#include "practice/Results.h"
#include "practice/Server.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/LoginCommands.h"

namespace practice {

namespace {

const On<C2L_RegisterCommand> sRegister([](Session& session, const Msg::C2L_Register& request) {
    const bool added = session.server.store.Register(request.Account, request.Password);
    session.Send<L2C_RegisterCommand>([&](auto& reply) { reply.Result = added ? kOk : kRefused; });
});

void TellRoles(Session& session) {
    session.Send<L2C_GetAllRolesCommand>([&](auto& push) {
        for (const int64_t role : session.server.store.Characters(session.account, ""))
            push.RolesInfo.push_back(session.server.store.Read<Msg::CreatedRoleInfo>(role));
    });
}

const On<C2L_LoginCommand> sLogin([](Session& session, const Msg::C2L_Login& request) {
    const auto account = session.server.store.Login(request.Account, request.Password);
    session.Send<L2C_LoginCommand>([&](auto& reply) {
        reply.Result = account ? kOk : kRefused;
        if (!account) return;
        session.account = account->id;
        reply.Token = session.server.NewToken(account->id);
        reply.Uid = std::to_string(account->id);
    });
    if (account) TellRoles(session);
});

const On<C2L_ServerListCommand> sServerList([](Session& session, const auto&) {
    session.Send<L2C_ServerListCommand>([&](auto& reply) {
        for (const Server::Game& game : session.server.Games()) {
            auto info = std::make_shared<Msg::ServerInfo>();
            info->Ip = session.server.Address();
            info->Port = game.port;
            info->ServerName = game.name;
            info->State = game.state;
            info->ServerId = game.id;
            info->Push = game.recommended;
            reply.Info.push_back(info);
        }
    });
});

}  // namespace

}  // namespace practice
