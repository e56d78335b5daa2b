#include "login/DeviceRecords.h"

#include <nlohmann/json.hpp>

#include "engine/Background.h"
#include "engine/Log.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"
#include "startup/LoadAhead.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

namespace {

using Json = nlohmann::ordered_json;
using engine::Secret;
constexpr size_t kMaxAccounts = 5;

std::string Text(const Json& json, const char* name) { return json.value(name, std::string()); }

engine::Task<> MakeKey() {
    const auto making = engine::Background::Run<bool>([] { return Secret::Prepare(), true; });
    co_await making;
}
const VurBaseFramework::LoadAhead sKey{MakeKey};

}  // namespace

static void to_json(Json& json, const AccountInfo& entry) {
    json = {{"mAccount", Secret::Seal(entry.mAccount)}, {"Password", Secret::Seal(entry.Password)}};
}
static void from_json(const Json& json, AccountInfo& entry) {
    entry = {Secret::Open(Text(json, "mAccount")), Secret::Open(Text(json, "Password"))};
}
static void to_json(Json& json, const ServersInfo& entry) {
    json = {{"UID", entry.UID}, {"Ip", entry.Ip}, {"port", entry.port}, {"loginTime", entry.loginTime}};
}
static void from_json(const Json& json, ServersInfo& entry) {
    entry = {Text(json, "UID"), Text(json, "Ip"), json.value("port", 0u), json.value("loginTime", int64_t{0})};
}
static void to_json(Json& json, const UserAgreement& entry) { json = {{"UID", entry.UID}}; }
static void from_json(const Json& json, UserAgreement& entry) { entry = {Text(json, "UID")}; }
static void to_json(Json& json, const LastLoginRoleInfo& entry) {
    json = {{"UID", entry.UID}, {"playerId", entry.playerId}};
}
static void from_json(const Json& json, LastLoginRoleInfo& entry) {
    entry = {Text(json, "UID"), json.value("playerId", int64_t{0})};
}

namespace {

template <class Record>
std::vector<Record> ReadRecords(const std::string& key) {
    std::vector<Record> records;
    try {
        records = Json::parse(engine::Storage::GetText(key, "[{}]")).get<std::vector<Record>>();
    } catch (const Json::exception&) {
        Logger::LogErrorFormat("damaged records are left out: {0}", key);
    }
    if (records.empty()) records.emplace_back();
    return records;
}

template <class Record>
void Store(const std::string& key, const std::vector<Record>& records) {
    engine::Storage::SetText(key, Json(records).dump());
}

// The newest record of an account stands last.
template <class Record>
void Append(const std::string& key, Record entry) {
    auto records = ReadRecords<Record>(key);
    const auto same = std::ranges::find(records, entry.UID, &Record::UID);
    if (same != records.end()) records.erase(same);
    records.push_back(std::move(entry));
    Store(key, records);
}

}  // namespace

std::vector<AccountInfo> AccountInfo::Read() { return ReadRecords<AccountInfo>("Account"); }

// Without a key nothing is stored; the player types the password again next time.
void AccountInfo::Write(AccountInfo entry) {
    engine::Guarded("saved accounts", [&] {
        auto accounts = Read();
        std::erase_if(accounts,
                      [&](const AccountInfo& old) { return old.mAccount.empty() || old.mAccount == entry.mAccount; });
        accounts.insert(accounts.begin(), std::move(entry));
        accounts.resize(std::min(accounts.size(), kMaxAccounts));
        Store("Account", accounts);
    });
}

std::vector<ServersInfo> ServersInfo::Read() { return ReadRecords<ServersInfo>("Servers"); }
void ServersInfo::Write(ServersInfo entry) { Append("Servers", std::move(entry)); }

std::vector<UserAgreement> UserAgreement::Read() { return ReadRecords<UserAgreement>("Agreement"); }
void UserAgreement::Write(UserAgreement entry) { Append("Agreement", std::move(entry)); }

std::vector<LastLoginRoleInfo> LastLoginRoleInfo::Read() { return ReadRecords<LastLoginRoleInfo>("LoginRoles"); }
void LastLoginRoleInfo::Write(LastLoginRoleInfo entry) { Append("LoginRoles", std::move(entry)); }

}  // namespace VurHotfixRunTime
