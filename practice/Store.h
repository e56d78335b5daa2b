#pragma once
#include "framework/messages/MessageType.h"

struct sqlite3;
struct sqlite3_stmt;

namespace practice {

struct Account {
    int64_t id;
    std::string name;
};

// Everything that outlives the server, in one SQLite file: accounts, and for every character the messages that tell its
// state, each kept under its own name as the bytes that a client would get.
class Store {
public:
    explicit Store(const std::string& file);
    ~Store();
    Store(const Store&) = delete;

    // Adds an account; returns false if the name is taken.
    bool Register(const std::string& name, const std::string& password);
    std::optional<Account> Login(const std::string& name, const std::string& password);

    int64_t AddCharacter(int64_t account, const std::string& server, const std::string& name,
                         int64_t id = 0);  // 0: the next free number

    void RemoveCharacter(int64_t character);
    std::vector<int64_t> Characters(int64_t account, const std::string& server);
    std::vector<int64_t> Characters(const std::string& server);  // characters of all accounts
    bool Owns(int64_t account, int64_t character);
    bool Exists(int64_t character);
    std::string ServerOf(int64_t character);
    std::optional<int64_t> Find(const std::string& name);
    void SetName(int64_t character, const std::string& name);

    // Adds a group of characters, such as a guild, and returns its number; no value: the name is taken.
    std::optional<int64_t> AddGroup(const std::string& name);
    void RemoveGroup(int64_t id);
    std::vector<int64_t> Groups();

    // Reads a character's state, or a group's under the negative of its number: the bytes of one message, or of a part
    // of it. No value: the state was never written.
    std::optional<std::string> Read(int64_t character, std::string_view message, int part);
    void Write(int64_t character, std::string_view message, int part, const std::string& bytes);

    // What is written between Begin and Commit is kept as a whole or not at all.
    void Begin() { Run("BEGIN IMMEDIATE"); }  // waits for another server that writes into the same file
    void Commit() { Run("COMMIT"); }
    void Undo();

private:
    class Statement;
    Store() = default;
    void Run(const char* sql);

    sqlite3* mDatabase = nullptr;
};

}  // namespace practice
