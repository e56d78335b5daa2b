// Module 1: accounts and the list of servers.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Server.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/LoginCommands.h"

namespace practice {

namespace {

const On<C2L_RegisterCommand, L2C_RegisterCommand> sRegister([](Session& session, const Msg::C2L_Register& request,
                                                                auto&) {
    if (!session.server.store.Register(request.Account, request.Password)) Refuse();
});

const On<C2L_LoginCommand, L2C_LoginCommand> sLogin([](Session& session, const Msg::C2L_Login& request) {
    Store& store = session.server.store;
    session.account = Need(store.Login(request.Account, request.Password)).id;
    session.Send<L2C_LoginCommand>([&](auto& reply) {
        reply.Token = session.server.NewToken(session.account);
        reply.Uid = std::to_string(session.account);
    });
    session.Send<L2C_GetAllRolesCommand>([&](auto& push) {
        for (const int64_t role : store.Characters(session.account, "")) {
            const auto info = RoleInfo(session.server.PlayerOf(role));
            const bool isGone = info->RemoveTime && info->RemoveTime < Now();
            if (!isGone) push.RolesInfo.push_back(info);
        }
    });
});

const On<C2L_ServerListCommand, L2C_ServerListCommand> sServerList([](Session& session, const auto&, auto& reply) {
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

}  // namespace

}  // namespace practice
