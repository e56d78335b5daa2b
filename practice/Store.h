#pragma once
#include "framework/MessageType.h"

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

    // False when the name is taken.
    bool Register(const std::string& name, const std::string& password);
    std::optional<Account> Login(const std::string& name, const std::string& password);

    int64_t AddCharacter(int64_t account, const std::string& server);
    void RemoveCharacter(int64_t character);
    std::vector<int64_t> Characters(int64_t account, const std::string& server);
    bool Owns(int64_t account, int64_t character);
    // Whether some character carries this name already.
    bool NameTaken(const std::string& name);
    void SetName(int64_t character, const std::string& name);

    // The character's state as this message; false when it was never written. Messages that come in several parts (a
    // bag each, say) are numbered.
    bool Read(int64_t character, Msg::Message& message, int part = 0);
    template <class M>
    std::shared_ptr<M> Read(int64_t character) {
        auto message = std::make_shared<M>();
        Read(character, *message);
        return message;
    }
    void Write(int64_t character, const Msg::Message& message, int part = 0);

private:
    class Statement;
    void Run(const char* sql);

    sqlite3* mDatabase = nullptr;
};

}  // namespace practice
