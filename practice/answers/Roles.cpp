// Modules 2, 3 and 16: characters, entering the game, the clock.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Group.h"
#include "practice/Guilds.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Server.h"
#include "practice/fight/Battle.h"
#include "practice/run/Run.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/SceneCommands.h"
#include "protocol/Server.h"
#include "protocol/Transfer.h"
#include "protocol/Units.h"
#include "protocol/ZVirtual.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

constexpr int64_t kRemoveAfter = kDay;

// ---- The clock

const On<C2L_ReqLoginServerTimeClock, L2C_RspLoginServerTimeClock> sLoginClock([](Session&, const auto&, auto& reply) {
    reply.ServerTime = Now();
});
const On<C2L_ReqGameServerTimeClock, L2C_RspGameServerTimeClock> sGameClock([](Session&, const auto&, auto& reply) {
    reply.ServerTime = Now();
});

// Moves the clock. Clients are told the old time first, then the new one: so they notice the full hour that passes.
void MoveClock(Player& player, int64_t time) {
    constexpr int64_t kJustOver = 3000;
    const auto tell = [&player] {
        player.Send<L2C_RspGameServerTimeClock>([](auto& clock) { clock.ServerTime = Now(); });
    };
    tell();
    Ahead += time + kJustOver - Now();
    Group(player.server, 0).State<Msg::ServerClock>().Ahead = Ahead;
    tell();
}
// Moves the clock on, just past this number of midnights or just past this full hour: "server day:1", "server hour:12".
const Order sDay("day", [](Player& player, int days) { MoveClock(player, (Now() / kDay + days) * kDay); });
const Order sHour("hour", [](Player& player, int hour) {
    constexpr int64_t kMoment = 10'000;  // milliseconds in which another player's order may have moved the clock
    const int64_t now = Now(), today = now / kDay * kDay + hour * kHour;
    MoveClock(player, today > now - kMoment ? today : today + kDay);
});

// ---- An account's characters

const Empty<Msg::L2C_ZGetInfo> sReport;  // takes statistics for the platform's owner, and drops them
const On<C2L_UpdateVp> sStamina([](Player& player, const auto&) { AddStamina(player, 0); });

const On<C2L_CheckLogin, L2C_CheckLogin> sCheckLogin([](Session& session, const Msg::C2L_CheckLogin& request, auto&) {
    session.account = session.server.AccountOf(request.Token);
    session.token = request.Token;
    if (!session.account) Refuse(ErrorCode::CheckloginErr);
});

// Returns the account's characters on this game server. Removes those whose deletion is due, which frees their names.
std::vector<std::shared_ptr<Msg::CreatedRoleInfo>> RolesOf(Session& session) {
    std::vector<std::shared_ptr<Msg::CreatedRoleInfo>> roles;
    for (const int64_t role : session.server.store.Characters(session.account, session.game)) {
        const auto info = RoleInfo(session.server.PlayerOf(role));
        if (info->RemoveTime && info->RemoveTime < Now())
            session.server.Remove(role);
        else
            roles.push_back(info);
    }
    return roles;
}

const On<C2L_GetRoleCommand, L2C_GetRoleCommand> sGetRole([](Session& session, const auto&, auto& reply) {
    reply.RolesInfo = RolesOf(session);
});

const On<C2L_CreateRoleCommand, L2C_CreateRoleCommand> sCreateRole([](Session& session,
                                                                      const Msg::C2L_CreateRole& request, auto& reply) {
    Store& store = session.server.store;
    Need(PlayerAttributeBaseManager::instance().Find(static_cast<int>(request.Role), 1), ErrorCode::CheckloginErr);
    if (!session.account) Refuse(ErrorCode::CheckloginErr);
    if (request.Name.empty()) Refuse(ErrorCode::IllegalWords);
    RolesOf(session);
    if (store.Find(request.Name)) Refuse(ErrorCode::RoleCreateErr);
    const int64_t id = store.AddCharacter(session.account, session.game, request.Name);
    BeginCharacter(session.server.PlayerOf(id), static_cast<int>(request.Role), request.Name);
    reply.PlayerId = id;
    reply.Role = request.Role;
});

const On<C2L_DelRoleCommand, L2C_DelRoleCommand> sDelRole([](Session& session, const Msg::C2L_DelRole& request,
                                                             auto& reply) {
    reply.PlayerId = request.PlayerId;
    reply.Dtype = request.Dtype;
    if (!session.server.store.Owns(session.account, request.PlayerId)) Refuse(ErrorCode::CheckloginErr);
    Player& player = session.server.PlayerOf(request.PlayerId);
    const auto info = RoleInfo(player);
    if (request.Dtype == Msg::DelRoleType::Roldel && GuildOf(player)) Refuse(ErrorCode::HadGuild);
    if (request.Dtype == Msg::DelRoleType::Roldel) info->RemoveTime = Now() + kRemoveAfter;
    if (request.Dtype == Msg::DelRoleType::Cancle) info->RemoveTime = 0;
    reply.RemoveTime = info->RemoveTime;
});

// ---- Entering and leaving the game

Player& Enter(Session& session, const std::string& token, int64_t character) {
    if (const int64_t account = session.server.AccountOf(token)) {
        session.account = account;
        session.token = token;
    }
    if (!session.server.store.Owns(session.account, character)) Refuse(ErrorCode::CheckloginErr);
    // The character may still have another line: one that broke unnoticed, or that of another device.
    const Session* other = session.server.LineOf(character);
    if (other && other != &session) Happen(Moment::Leaves, session.server.PlayerOf(character));
    session.Play(character);
    Player& player = *session.Character();
    RoleInfo(player)->LastLoginTime = Now();
    Happen(Moment::Enters, player);
    return player;
}

void GoToTown(Player& player) {
    if (const auto battle = BattleOf(player)) battle->Pause(player);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
}

const On<C2L_EnterGameCommand, L2C_EnterGameCommand> sEnterGame([](Session& session,
                                                                   const Msg::C2L_EnterGame& request) {
    Player& player = Enter(session, request.Token, request.PlayerId);
    Happen(Moment::LogsIn, player);
    player.Send<L2C_EnterGameCommand>([&](auto& reply) { reply.CharacterData = player.Share<Msg::CharacterData>(); });
    GoToTown(player);
});

// Lets a client back in after a broken connection, when it has forgotten everything but its character. In the town it
// starts anew; in a dungeon it asks for the run by itself. If another client has logged in since, that one keeps the
// character.
const On<C2L_ReEnterGame, L2C_ReEnterGame> sReEnterGame([](Session& session, const Msg::C2L_ReEnterGame& request) {
    const Session* other = session.server.LineOf(request.PlayerId);
    if (other && other != &session && other->token != request.Token) Refuse(ErrorCode::CheckloginErr);
    Player* former = session.server.Find(request.PlayerId);
    const int64_t lastEntry = former ? RoleInfo(*former)->LastLoginTime : 0;
    Player& player = Enter(session, request.Token, request.PlayerId);
    const auto& lives = player.State<Msg::L2C_TransferInfo>().InfoItem;
    player.Send<L2C_ReEnterGame>([&](auto& reply) {
        reply.CharacterData = player.Share<Msg::CharacterData>();
        reply.TranferFlag = !lives.empty() && lives.back()->CreateTime > lastEntry;
    });
    const auto battle = BattleOf(player);
    if (!battle || battle->Of(player).isPaused) GoToTown(player);
});

const On<C2L_QuitGame> sQuitGame([](Session& session, const auto&) {
    session.Send<L2C_QuitGame>();
    if (const int64_t id = std::exchange(session.character, 0)) Happen(Moment::Leaves, session.server.PlayerOf(id));
});

const On<C2L_ChangeName, L2C_ChangeName> sChangeName([](Player& player, const Msg::C2L_ChangeName& request,
                                                        auto& reply) {
    reply.Name = request.Name;
    if (request.Name.empty()) Refuse(ErrorCode::IllegalWords);
    if (player.server.store.Find(request.Name)) Refuse(ErrorCode::NameExist);
    Pay(player, {{KnownItem::NameCard, 1}});
    player.server.store.SetName(player.id, request.Name);
    player.Character().Name = request.Name;
    Happen(Moment::Changes, player);
});

}  // namespace

}  // namespace practice
