#include "login/DeviceRecords.h"

#include <nlohmann/json.hpp>

#include "engine/Background.h"
#include "engine/Log.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"
#include "framework/StartStep.h"
#include "startup/LoadAhead.h"
#include "startup/log/Logger.h"
#include "ui/boxes/TipsWnd.h"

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
std::vector<Record> Parse(const std::string& key, const std::string& text) {
    std::vector<Record> records;
    try {
        records = Json::parse(text).get<std::vector<Record>>();
    } catch (const Json::exception&) {
        Logger::LogErrorFormat("damaged records are left out: {0}", key);
    }
    if (records.empty()) records.emplace_back();
    return records;
}

constexpr const char* kNone = "[{}]";

template <class Record>
std::vector<Record> ReadRecords(const std::string& key) {
    return Parse<Record>(key, engine::Storage::GetText(key, kNone));
}

template <class Record>
void ChangeRecords(const std::string& key, std::function<void(std::vector<Record>& records)> change) {
    engine::Storage::ChangeText(key, [key, change = std::move(change)](const std::string& text) {
        auto records = Parse<Record>(key, text.empty() ? kNone : text);
        change(records);
        return Json(records).dump();
    });
}

// Puts an account's record at the end, in place of its old one.
template <class Record>
void PutLast(const std::string& key, const Record& entry) {
    ChangeRecords<Record>(key, [entry](std::vector<Record>& records) {
        const auto same = std::ranges::find(records, entry.UID, &Record::UID);
        if (same != records.end()) records.erase(same);
        records.push_back(entry);
    });
}

const StartStep sTells{
    StartStage::FirstProcedure, [](engine::Node*) {
        engine::Storage::OnFailure().Set([] { TipsWnd::ShowTips("账号和设置无法保存，请检查设备的存储空间"); });
    }};

}  // namespace

std::vector<AccountInfo> AccountInfo::Read() { return ReadRecords<AccountInfo>("Account"); }

// Stores an account. Without a key to seal it nothing is stored, and the player types the password again next time.
void AccountInfo::Write(const AccountInfo& entry) {
    engine::RunGuarded("saved accounts", [&] {
        ChangeRecords<AccountInfo>("Account", [entry](std::vector<AccountInfo>& accounts) {
            std::erase_if(accounts, [&](const AccountInfo& old) {
                return old.mAccount.empty() || old.mAccount == entry.mAccount;
            });
            accounts.insert(accounts.begin(), entry);
            accounts.resize(std::min(accounts.size(), kMaxAccounts));
        });
    });
}

std::vector<ServersInfo> ServersInfo::Read() { return ReadRecords<ServersInfo>("Servers"); }
void ServersInfo::Write(const ServersInfo& entry) { PutLast("Servers", entry); }

std::vector<UserAgreement> UserAgreement::Read() { return ReadRecords<UserAgreement>("Agreement"); }
void UserAgreement::Write(const UserAgreement& entry) { PutLast("Agreement", entry); }

std::vector<LastLoginRoleInfo> LastLoginRoleInfo::Read() { return ReadRecords<LastLoginRoleInfo>("LoginRoles"); }
void LastLoginRoleInfo::Write(const LastLoginRoleInfo& entry) { PutLast("LoginRoles", entry); }

}  // namespace VurHotfixRunTime
