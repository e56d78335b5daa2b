#pragma once
#include "standard.h"

// What the login remembers on this device between runs: small lists in the key-value storage. Read gives one blank
// record when nothing was stored; Write puts a record in place of the one with the same name and leaves the others,
// also those of another client on the same folder.
namespace VurHotfixRunTime {

// The accounts last used, newest first; at most five. Both values are stored sealed.
struct AccountInfo {
    std::string mAccount, Password;  // for a login through the host's SDK: its token, and no password

    static std::vector<AccountInfo> Read();
    static void Write(const AccountInfo& entry);
    // The token of the present login through the host's SDK; empty when there is none.
    static inline std::string CurrentAccount;
};

// The game server that a platform account chose last.
struct ServersInfo {
    std::string UID, Ip;
    uint32_t port = 0;
    int64_t loginTime = 0;  // on the device's clock, in milliseconds

    static std::vector<ServersInfo> Read();
    static void Write(const ServersInfo& entry);
};

// A platform account that accepted the user agreement.
struct UserAgreement {
    std::string UID;

    static std::vector<UserAgreement> Read();
    static void Write(const UserAgreement& entry);
};

// The role that a platform account entered last.
struct LastLoginRoleInfo {
    std::string UID;
    int64_t playerId = 0;

    static std::vector<LastLoginRoleInfo> Read();
    static void Write(const LastLoginRoleInfo& entry);
};

// Returns the first record of a platform account, or null.
template <class Record>
const Record* FindByUID(const std::vector<Record>& records, const std::string& uid) {
    const auto found = std::ranges::find(records, uid, &Record::UID);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace VurHotfixRunTime
