#include "practice/Store.h"

#include <crypt.h>
#include <sqlite3.h>

#include "framework/messages/MessageType.h"

namespace practice {

namespace {

// Hashes a password with the system's crypt(); `setting` names the method and the salt.
std::string Hashed(const std::string& password, const char* setting) {
    crypt_data data{};
    const char* hashed = crypt_r(password.c_str(), setting, &data);
    if (!hashed || hashed[0] == '*') throw std::runtime_error("the password cannot be hashed");
    return hashed;
}

std::string NewHash(const std::string& password) {
    char setting[CRYPT_GENSALT_OUTPUT_SIZE];
    if (!crypt_gensalt_rn("$y$", 0, nullptr, 0, setting, sizeof setting)) throw std::runtime_error("no salt to be had");
    return Hashed(password, setting);
}

[[noreturn]] void Fail(sqlite3* database, const std::string& file) {
    throw std::runtime_error(file + ": " + sqlite3_errmsg(database));
}
[[noreturn]] void Fail(sqlite3* database) { Fail(database, sqlite3_db_filename(database, "main")); }

}  // namespace

// A prepared SQL statement: bind its values in order, then step.
class Store::Statement {
public:
    Statement(sqlite3* database, const char* sql) {
        if (sqlite3_prepare_v2(database, sql, -1, &mStatement, nullptr) != SQLITE_OK) Fail(database);
    }
    ~Statement() { sqlite3_finalize(mStatement); }
    Statement(const Statement&) = delete;

    Statement& Bind(int64_t value) {
        sqlite3_bind_int64(mStatement, ++mBound, value);
        return *this;
    }
    Statement& Bind(const std::string& value) {
        sqlite3_bind_text(mStatement, ++mBound, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT);
        return *this;
    }
    Statement& BindBytes(const std::string& value) {
        sqlite3_bind_blob(mStatement, ++mBound, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT);
        return *this;
    }
    // Runs the statement up to its next row. Returns false after the last row, or when a constraint forbids the change.
    bool Step() {
        const int result = sqlite3_step(mStatement);
        mRefused = result == SQLITE_CONSTRAINT;
        if (result == SQLITE_ROW || result == SQLITE_DONE || mRefused) return result == SQLITE_ROW;
        Fail(sqlite3_db_handle(mStatement));
    }
    bool Refused() const { return mRefused; }
    int64_t Number(int column) const { return sqlite3_column_int64(mStatement, column); }
    std::string Text(int column) const {
        const void* bytes = sqlite3_column_blob(mStatement, column);
        return bytes ? std::string(static_cast<const char*>(bytes), sqlite3_column_bytes(mStatement, column)) : "";
    }

private:
    sqlite3_stmt* mStatement = nullptr;
    int mBound = 0;
    bool mRefused = false;
};

// Opens the database. The empty constructor comes first, so that the destructor closes a file that fails here.
Store::Store(const std::string& file) : Store() {
    constexpr int kPatience = 5000;  // milliseconds
    if (sqlite3_open(file.c_str(), &mDatabase) != SQLITE_OK) Fail(mDatabase, file);
    sqlite3_busy_timeout(mDatabase, kPatience);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    Run("CREATE TABLE IF NOT EXISTS account (id INTEGER PRIMARY KEY, name TEXT UNIQUE NOT NULL, password TEXT NOT "
        "NULL)");
    Run("CREATE TABLE IF NOT EXISTS character (id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL,"
        " server TEXT NOT NULL, name TEXT NOT NULL DEFAULT '')");
    Run("CREATE TABLE IF NOT EXISTS state (character INTEGER, message TEXT, part INTEGER, bytes BLOB,"
        " PRIMARY KEY (character, message, part))");
    Run("CREATE TABLE IF NOT EXISTS party (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT UNIQUE NOT NULL)");
    Run("INSERT OR IGNORE INTO sqlite_sequence (name, seq) SELECT 'character', 10000 WHERE NOT EXISTS"
        " (SELECT 1 FROM sqlite_sequence WHERE name = 'character')");
}

Store::~Store() { sqlite3_close(mDatabase); }

void Store::Run(const char* sql) { Statement(mDatabase, sql).Step(); }

bool Store::Register(const std::string& name, const std::string& password) {
    if (name.empty() || password.empty()) return false;
    Statement add(mDatabase, "INSERT INTO account (name, password) VALUES (?, ?)");
    add.Bind(name).Bind(NewHash(password)).Step();
    return !add.Refused();
}

std::optional<Account> Store::Login(const std::string& name, const std::string& password) {
    Statement find(mDatabase, "SELECT id, password FROM account WHERE name = ?");
    if (!find.Bind(name).Step()) return std::nullopt;
    const std::string hash = find.Text(1);
    if (Hashed(password, hash.c_str()) != hash) return std::nullopt;
    return Account{find.Number(0), name};
}

int64_t Store::AddCharacter(int64_t account, const std::string& server, const std::string& name, int64_t id) {
    Statement add(mDatabase, "INSERT INTO character (id, account, server, name) VALUES (NULLIF(?, 0), ?, ?, ?)");
    add.Bind(id).Bind(account).Bind(server).Bind(name).Step();
    return sqlite3_last_insert_rowid(mDatabase);
}

void Store::RemoveCharacter(int64_t character) {
    Statement(mDatabase, "DELETE FROM state WHERE character = ?").Bind(character).Step();
    Statement(mDatabase, "DELETE FROM character WHERE id = ?").Bind(character).Step();
}

std::vector<int64_t> Store::Characters(int64_t account, const std::string& server) {
    Statement find(mDatabase, "SELECT id FROM character WHERE account = ? AND (server = ? OR ? = '')");
    find.Bind(account).Bind(server).Bind(server);
    std::vector<int64_t> characters;
    while (find.Step()) characters.push_back(find.Number(0));
    return characters;
}

std::vector<int64_t> Store::Characters(const std::string& server) {
    Statement find(mDatabase, "SELECT id FROM character WHERE server = ?");
    find.Bind(server);
    std::vector<int64_t> characters;
    while (find.Step()) characters.push_back(find.Number(0));
    return characters;
}

bool Store::Owns(int64_t account, int64_t character) {
    Statement find(mDatabase, "SELECT 1 FROM character WHERE account = ? AND id = ?");
    return find.Bind(account).Bind(character).Step();
}

bool Store::Exists(int64_t character) {
    return Statement(mDatabase, "SELECT 1 FROM character WHERE id = ?").Bind(character).Step();
}

std::string Store::ServerOf(int64_t character) {
    Statement find(mDatabase, "SELECT server FROM character WHERE id = ?");
    return find.Bind(character).Step() ? find.Text(0) : "";
}

std::optional<int64_t> Store::Find(const std::string& name) {
    Statement find(mDatabase, "SELECT id FROM character WHERE name = ?");
    return find.Bind(name).Step() ? std::optional(find.Number(0)) : std::nullopt;
}

void Store::SetName(int64_t character, const std::string& name) {
    Statement(mDatabase, "UPDATE character SET name = ? WHERE id = ?").Bind(name).Bind(character).Step();
}

std::optional<int64_t> Store::AddGroup(const std::string& name) {
    Statement add(mDatabase, "INSERT INTO party (name) VALUES (?)");
    add.Bind(name).Step();
    return add.Refused() ? std::nullopt : std::optional(sqlite3_last_insert_rowid(mDatabase));
}

void Store::RemoveGroup(int64_t id) {
    Statement(mDatabase, "DELETE FROM state WHERE character = ?").Bind(-id).Step();
    Statement(mDatabase, "DELETE FROM party WHERE id = ?").Bind(id).Step();
}

std::vector<int64_t> Store::Groups() {
    Statement find(mDatabase, "SELECT id FROM party ORDER BY id");
    std::vector<int64_t> groups;
    while (find.Step()) groups.push_back(find.Number(0));
    return groups;
}

std::optional<std::string> Store::Read(int64_t character, std::string_view message, int part) {
    Statement find(mDatabase, "SELECT bytes FROM state WHERE character = ? AND message = ? AND part = ?");
    find.Bind(character).Bind(std::string(message)).Bind(part);
    return find.Step() ? std::optional(find.Text(0)) : std::nullopt;
}

void Store::Write(int64_t character, std::string_view message, int part, const std::string& bytes) {
    Statement write(mDatabase, "INSERT OR REPLACE INTO state (character, message, part, bytes) VALUES (?, ?, ?, ?)");
    write.Bind(character).Bind(std::string(message)).Bind(part).BindBytes(bytes).Step();
}

void Store::Undo() {
    if (!sqlite3_get_autocommit(mDatabase)) Run("ROLLBACK");
}

}  // namespace practice
