#pragma once
#include <asio.hpp>
#include <map>
#include <set>

#include "standard.h"

namespace practice {

class Server;

// Time as a single client lives it. It tells each of its frames and how much it has said on each line; the frame passes
// when all of that was heard, what is due by then was done, and the client knows how much there is to hear. So a
// journey is the same each time, on a slow machine, too.
//
//   "1016 41234:1820 41236:92"    the client's milliseconds since its start, and the bytes sent on each line, by its
//   port "41234:5040 41236:60"         the bytes sent on those that are still open
class Pace {
public:
    explicit Pace(Server& server) : mServer(server) {}
    bool IsOn() const { return mSocket != nullptr; }
    void Begin(asio::ip::tcp::socket socket);
    void End();

    // A line was opened, something was heard on it, or its client has gone.
    void Check();
    void Opened(int port) { mClosed.erase(port); }
    void Closed(int port) { mClosed.insert(port); }
    void After(std::chrono::milliseconds wait, std::function<void()> work);

private:
    void Read();
    bool HasHeardAll() const;
    void Pass();

    Server& mServer;
    std::unique_ptr<asio::ip::tcp::socket> mSocket;
    std::string mText, mAnswer;
    bool mIsAsked = false;
    int64_t mStart = 0, mTime = 0;   // of the client's frame
    std::map<int, uint64_t> mLines;  // what it has said, by port
    std::set<int> mClosed;           // by the server
    std::multimap<int64_t, std::function<void()>> mDue;
};

}  // namespace practice
