#pragma once
#include <asio.hpp>
#include <map>
#include <set>

#include "standard.h"

namespace practice {

class Server;

// Keeps the server at the pace of a single client. The client tells of each of its frames, and how much it has sent on
// each line. The frame passes when all of that was received and all that is due was done; the reply says how much the
// client has to receive. So a journey is the same each time, on a slow machine, too.
//
//   "1016 41234:1820 41236:92"    from the client: milliseconds since its start, and the bytes sent on each port
//   "41234:5040 41236:60"         the reply: the bytes sent on each port that is still open
class Pace {
public:
    explicit Pace(Server& server) : mServer(server) {}
    bool IsOn() const { return mSocket != nullptr; }
    void Begin(asio::ip::tcp::socket socket);
    void End();

    // Answers the client's frame once all its bytes are here. Call it when a line opens, gets bytes or closes.
    void Check();
    void Opened(int port) { mClosed.erase(port); }
    void Closed(int port) { mClosed.insert(port); }
    void After(std::chrono::milliseconds wait, std::function<void()> work);

private:
    void Read();
    bool HasReceivedAll() const;
    void Pass();

    Server& mServer;
    std::unique_ptr<asio::ip::tcp::socket> mSocket;
    std::string mText, mAnswer;
    bool mIsAsked = false;
    int64_t mStart = 0, mTime = 0;   // when the client started; milliseconds from then to its frame
    std::map<int, uint64_t> mLines;  // bytes that the client has sent, by port
    std::set<int> mClosed;           // ports that the server has closed
    std::multimap<int64_t, std::function<void()>> mDue;
};

}  // namespace practice
