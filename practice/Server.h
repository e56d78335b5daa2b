#pragma once
#include "practice/Session.h"

namespace practice {

struct Options {
    std::string address = "127.0.0.1";
    uint16_t port = 8080;            // of the web; the platform and the game servers take the next two
    std::string data = "practice.db";
    std::string update;              // a folder to serve under /UpdateRes/
};

// The web for the addresses and texts before the login, the platform server, and the game server.
class Server {
public:
    explicit Server(const Options& options);
    void Run();

    // What a journey asks for under /control/: "cut" ends all connections to the game; "away" also takes no new ones
    // and "back" does again; "silent" stops answering until "back".
    void Control(std::string_view what);
    bool IsSilent() const { return mIsSilent; }
    void Leave(Session* session);

    // A login's proof, handed from the platform server to the game server.
    std::string NewToken(int64_t account);
    int64_t AccountOf(const std::string& token) const;
    uint16_t GamePort() const { return static_cast<uint16_t>(mOptions.port + 2); }
    const Options& GetOptions() const { return mOptions; }

    Store store;

private:
    using Acceptor = asio::ip::tcp::acceptor;
    void Accept(Acceptor& acceptor, std::function<void(asio::ip::tcp::socket)> take);
    void Welcome(asio::ip::tcp::socket socket);
    void Serve(asio::ip::tcp::socket socket);
    std::string Page(const std::string& path, std::string& status);

    Options mOptions;
    asio::io_context mContext;
    Acceptor mWeb, mPlatform, mGame;
    std::vector<std::shared_ptr<Session>> mSessions;
    std::unordered_map<std::string, int64_t> mTokens;
    bool mIsAway = false, mIsSilent = false;
};

}  // namespace practice
