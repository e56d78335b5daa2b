#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct CreatedRoleInfo;
enum class DelRoleType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// Leads from the connection to the game server into the game: proves the login, lists, makes and deletes the account's
// roles there, and enters with one.
class CreateRoleController final : public VurHotfixFramework::ControllerBase {
public:
    // Proves the login to the game server; returns false when the request could not be sent.
    bool ReqCheckLogin();
    void ReqGetRole();
    void ReqCreateRole(uint32_t unitID, const std::string& name);
    void ReqDelRole(int64_t playerid, Msg::DelRoleType delRoleType);
    void ReqEnterGame(int64_t uuid);
    void ReqReEnterGame(int64_t uuid, const std::string& token);

    // Runs once after the next check of the login, in place of asking for the roles.
    std::function<void()> m_slecetRoleCallback;
    // The account's roles on this server, the last one played first.
    std::vector<std::shared_ptr<Msg::CreatedRoleInfo>> CreatedRoleInfos;
    // True when the character has begun a new life and the player has not seen its introduction yet.
    bool HasNewLife = false;

    void Reset() override;

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
