// Modules 2, 3 and 16: characters, entering the game, the clock.
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Results.h"
#include "practice/Run.h"
#include "practice/Server.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

constexpr int32_t kNoLogin = static_cast<int32_t>(Msg::ErrorCode::CheckloginErr);
constexpr int32_t kNameTaken = static_cast<int32_t>(Msg::ErrorCode::RoleCreateErr);
constexpr int32_t kBadName = static_cast<int32_t>(Msg::ErrorCode::IllegalWords);
constexpr int64_t kRemoveAfter = kDay;

// ---- The clock

const On<C2L_ReqLoginServerTimeClock> sLoginClock([](Session& session, const auto&) {
    session.Send<L2C_RspLoginServerTimeClock>([](auto& reply) { reply.ServerTime = Now(); });
});
const On<C2L_ReqGameServerTimeClock> sGameClock([](Session& session, const auto&) {
    session.Send<L2C_RspGameServerTimeClock>([](auto& reply) { reply.ServerTime = Now(); });
});

// ---- Characters

const On<C2L_CheckLogin> sCheckLogin([](Session& session, const Msg::C2L_CheckLogin& request) {
    session.account = session.server.AccountOf(request.Token);
    session.Send<L2C_CheckLogin>([&](auto& reply) { reply.Result = session.account ? kOk : kNoLogin; });
});

std::shared_ptr<Msg::CreatedRoleInfo> RoleInfo(Session& session, int64_t role) {
    return session.server.store.Read<Msg::CreatedRoleInfo>(role);
}

const On<C2L_GetRoleCommand> sGetRole([](Session& session, const auto&) {
    Store& store = session.server.store;
    session.Send<L2C_GetRoleCommand>([&](auto& reply) {
        for (const int64_t role : store.Characters(session.account, session.game)) {
            const auto info = RoleInfo(session, role);
            if (info->RemoveTime && info->RemoveTime < Now())
                store.RemoveCharacter(role);
            else
                reply.RolesInfo.push_back(info);
        }
    });
});

const On<C2L_CreateRoleCommand> sCreateRole([](Session& session, const Msg::C2L_CreateRole& request) {
    Store& store = session.server.store;
    const bool isTaken = store.NameTaken(request.Name);
    const bool isClass = PlayerAttributeBaseManager::instance().Find(static_cast<int>(request.Role), 1);
    session.Send<L2C_CreateRoleCommand>([&](auto& reply) {
        reply.Result = !session.account || !isClass ? kNoLogin
                       : request.Name.empty()       ? kBadName
                       : isTaken                    ? kNameTaken
                                                    : kOk;
        if (reply.Result != kOk) return;
        const int64_t id = store.AddCharacter(session.account, session.game);
        const auto character = NewCharacter(id, request);
        store.SetName(id, request.Name);
        store.Write(id, *character);
        Msg::CreatedRoleInfo info;
        info.PlayerId = id;
        info.UnitId = request.Role;
        info.Name = request.Name;
        info.Level = 1;
        info.NorAttr = character->NorAttr;
        info.ServerId = session.game;
        info.LastLoginTime = Now();
        info.FightVal = character->FightVal;
        store.Write(id, info);
        reply.PlayerId = id;
        reply.Role = request.Role;
    });
});

const On<C2L_DelRoleCommand> sDelRole([](Session& session, const Msg::C2L_DelRole& request) {
    const bool isOwn = session.server.store.Owns(session.account, request.PlayerId);
    session.Send<L2C_DelRoleCommand>([&](auto& reply) {
        reply.Result = isOwn ? kOk : kNoLogin;
        reply.PlayerId = request.PlayerId;
        reply.Dtype = request.Dtype;
        if (!isOwn) return;
        const auto info = RoleInfo(session, request.PlayerId);
        if (request.Dtype == Msg::DelRoleType::Roldel) info->RemoveTime = Now() + kRemoveAfter;
        if (request.Dtype == Msg::DelRoleType::Cancle) info->RemoveTime = 0;
        session.server.store.Write(request.PlayerId, *info);
        reply.RemoveTime = info->RemoveTime;
    });
});

// ---- In the game

bool Enter(Session& session, const std::string& token, int64_t character) {
    if (const int64_t account = session.server.AccountOf(token)) session.account = account;
    if (!session.server.store.Owns(session.account, character)) return false;
    session.character = character;
    const auto info = RoleInfo(session, character);
    info->LastLoginTime = Now();
    session.Write(*info);
    return true;
}

template <class Reply, class Request>
bool Answer(Session& session, const Request& request) {
    const bool isIn = Enter(session, request.Token, request.PlayerId);
    session.Send<Reply>([&](auto& reply) {
        reply.Result = isIn ? kOk : kNoLogin;
        if (isIn) reply.CharacterData = session.Read<Msg::CharacterData>();
    });
    return isIn;
}

void GoToTown(Session& session) {
    const auto run = session.server.runs.find(session.character);
    if (run != session.server.runs.end()) run->second->isPaused = true;
    session.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
}

const On<C2L_EnterGameCommand> sEnterGame([](Session& session, const Msg::C2L_EnterGame& request) {
    if (Answer<L2C_EnterGameCommand>(session, request)) GoToTown(session);
});
// After a broken connection the client has forgotten everything but its character. In the town it starts anew; in a
// dungeon it asks for the run by itself.
const On<C2L_ReEnterGame> sReEnterGame([](Session& session, const Msg::C2L_ReEnterGame& request) {
    if (!Answer<L2C_ReEnterGame>(session, request)) return;
    const auto run = session.server.runs.find(session.character);
    if (run == session.server.runs.end() || run->second->isPaused) GoToTown(session);
});

const On<C2L_QuitGame> sQuitGame([](Session& session, const auto&) {
    session.Send<L2C_QuitGame>();
    session.character = 0;
});

const On<C2L_ChangeName> sChangeName([](Session& session, const Msg::C2L_ChangeName& request) {
    const bool isTaken = session.server.store.NameTaken(request.Name);
    if (!isTaken) {
        const auto character = session.Read<Msg::CharacterData>();
        character->Name = request.Name;
        session.Write(*character);
        session.server.store.SetName(session.character, request.Name);
        const auto info = RoleInfo(session, session.character);
        info->Name = request.Name;
        session.Write(*info);
    }
    session.Send<L2C_ChangeName>([&](auto& reply) {
        reply.RetCode = isTaken ? kNameTaken : kOk;
        reply.Name = request.Name;
    });
});

}  // namespace

}  // namespace practice
