#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct CreatedRoleInfo;
enum class DelRoleType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

struct L2C_CheckLogin;
struct L2C_CreateRoleCommand;
struct L2C_DelRoleCommand;
struct L2C_EnterGameCommand;
struct L2C_GetRoleCommand;
struct L2C_ReEnterGame;

// The road from the game server's connection into the game: proves the login, lists, makes and deletes the account's
// roles there, and enters with one.
class CreateRoleController final : public VurHotfixFramework::ControllerBase {
public:
    // False when the request could not be sent.
    bool ReqCheckLogin();
    void ReqGetRole();
    void ReqCreateRole(uint32_t unitID, const std::string& name);
    void ReqDelRole(int64_t playerid, Msg::DelRoleType delRoleType);
    void ReqEnterGame(int64_t uuid);
    void ReqReEnterGame(int64_t uuid, const std::string& token);

    // Runs once after the next check of the login, in place of asking for the roles.
    std::function<void()> m_slecetRoleCallback;
    // On this server, the last one played first.
    std::vector<std::shared_ptr<Msg::CreatedRoleInfo>> CreatedRoleInfos;

    void Reset() override;

private:
    void OnRspCheckLogin(const L2C_CheckLogin& reply);
    void OnRspGetRole(const L2C_GetRoleCommand& reply);
    void OnRspCreateRole(const L2C_CreateRoleCommand& reply);
    void OnRspDelRole(const L2C_DelRoleCommand& reply);
    void OnRspEnterGame(const L2C_EnterGameCommand& reply);
    void OnRspReEnterGame(const L2C_ReEnterGame& reply);
    struct Replies;
};

}  // namespace VurHotfixRunTime
