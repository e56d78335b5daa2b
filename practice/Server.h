#pragma once
#include "practice/Pace.h"
#include "practice/Player.h"
#include "practice/Records.h"
#include "practice/Session.h"
#include "practice/Whims.h"

namespace Msg {
struct L2C_TeamJudgeInfo;
}

namespace practice {

struct Battle;
struct Run;

struct Options {
    std::string address = "127.0.0.1";
    uint16_t port = 8080;  // the web's port, as the client's setting has it; 0: any free one
    std::string data = "practice.db";
    std::string update;       // a folder to serve under /UpdateRes/
    std::string whims;        // whims at the start (Whims.h)
    bool isClockSet = false;  // false: the machine's clock counts, moved on by orders
};

// Serves the web (addresses and texts before the login), the platform server, and the game servers.
class Server {
public:
    explicit Server(const Options& options);
    ~Server();
    void Run();
    void Stop();  // may be called from any thread

    // Does what a page under /control/ asks for: "cut" ends all connections, "cut:NAME" one player's; "away" also shuts
    // the doors until "back"; "silent" answers nothing until "back"; "stall:8" stops all lines for eight seconds,
    // "stall:8:NAME" one player's; "forget" ends all logins. Any other word runs its Order for everybody online.
    bool Control(std::string_view what);
    bool IsSilent() const { return mIsSilent; }
    // Stops the lines: for this time nothing arrives on either side, and then everything arrives at once.
    void Stall(std::chrono::milliseconds time, int64_t character = 0);  // 0: everybody's lines
    bool IsStalled(int64_t character) const { return mStalled.contains(0) || mStalled.contains(character); }
    void Leave(Session* session);

    // Makes a login's proof, which the client hands from the platform server to the game server.
    std::string NewToken(int64_t account);
    int64_t AccountOf(const std::string& token) const;

    // One entry of the server list; a closed server has no port.
    struct Game {
        std::string id, name;
        int state = 0;  // 0 calm, 1 busy, 2 crowded, 3 closed
        bool recommended = false;
        uint16_t port = 0;
    };
    const std::vector<Game>& Games() const { return mGames; }
    const std::string& Address() const { return mOptions.address; }
    uint16_t WebPort() const { return mDoors[0]->place.port(); }
    uint16_t PlatformPort() const { return mDoors[1]->place.port(); }

    // Does work as one request: all its changes are kept and all its messages sent, or none if it is refused.
    void Do(const std::function<void()>& work);
    // Calls Do() after a while: this is how neighbours act by themselves.
    void DoLater(std::chrono::milliseconds wait, std::function<void()> work);
    void CallLater(std::chrono::milliseconds wait,
                   std::function<void()> work);  // does work after a while, without Do()

    // Returns any character, online or not. Find returns null when there is no such character.
    Player& PlayerOf(int64_t id);
    Player* Find(int64_t id);
    Player* Find(const std::string& name);
    std::vector<Player*> Playing(const std::string& game);     // characters that are online on this game server
    std::vector<Player*> AllPlayers(const std::string& game);  // all characters of this game server, but no neighbours
    void Remove(int64_t character);
    Session* LineOf(int64_t character) const;
    const std::vector<std::shared_ptr<Session>>& Sessions() const { return mSessions; }

    Store store;
    Records records{store};
    Whims whims;
    Pace pace{*this};
    std::unordered_map<int64_t, std::shared_ptr<struct Run>> runs;  // runs under way, by character
    std::unordered_map<int64_t, std::shared_ptr<Battle>> duels;     // fights outside the dungeons, by character
    // Players whom no invitation reaches: in the wilds, before the world's boss, or watching a recorded fight.
    std::unordered_set<int64_t> outside;
    std::vector<std::shared_ptr<Msg::L2C_TeamJudgeInfo>> teamRooms;  // rooms in which teams gather
    std::map<int64_t, bool> matching;  // rooms that look for players, by TeamId; true: hidden until the search ends

private:
    // A port at which clients connect. A door keeps its port while it is shut.
    struct Door {
        asio::ip::tcp::endpoint place;
        std::function<void(asio::ip::tcp::socket)> take;
        asio::ip::tcp::acceptor acceptor;
        std::optional<asio::ip::tcp::socket> keeper = {};  // holds the port while the door is shut
    };
    Door& Open(uint16_t port, std::function<void(asio::ip::tcp::socket)> take);
    void Listen(Door& door);
    void Shut(Door& door);
    void Accept(Door& door);
    void Welcome(asio::ip::tcp::socket socket, const std::string& game);
    void Serve(asio::ip::tcp::socket socket);
    std::pair<std::string_view, std::string> Respond(const std::string& path);
    std::optional<std::string> Page(const std::string& path);

    Options mOptions;
    asio::io_context mContext;
    std::vector<std::unique_ptr<Door>> mDoors;  // the web's door, then the platform server's, then the game servers'
    std::vector<Game> mGames;
    std::vector<std::shared_ptr<Session>> mSessions;
    std::unordered_map<std::string, int64_t> mTokens;
    std::unordered_map<int64_t, std::unique_ptr<Player>> mPlayers;  // characters that this request has reached
    std::multiset<int64_t> mStalled;  // characters whose lines stand still, once for each Stall(); 0: all
    bool mIsSilent = false;
};

}  // namespace practice
