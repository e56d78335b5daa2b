#pragma once
#include <asio.hpp>

#include "framework/net/FrameReader.h"
#include "practice/Speaker.h"

namespace practice {

class Player;
class Server;

// A client's connection to the platform server, or to a game server with one of its characters.
class Session final : public Speaker, public std::enable_shared_from_this<Session> {
public:
    Session(Server& server, asio::ip::tcp::socket socket, std::string game);
    void Start();
    void Close();

    // Sends a message when the request has succeeded.
    using Speaker::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override;
    void Confirm();
    void Forget() { mUnconfirmed.clear(); }
    void GoOn();  // sends and handles all that waited while the line stood still

    // ---- What Pace reads and calls to keep the server at the client's pace
    int Port() const { return mPort; }
    uint64_t BytesReceived() const { return mReceived; }
    uint64_t BytesSent() const { return mSent + (mIsHesitating || IsStalled() ? 0 : mWaiting.size()); }
    bool IsGone() const { return mIsGone; }  // the client has closed the line
    void TakeReceived();

    // Returns the character on this line; null: none has entered yet.
    Player* Character();
    // Puts the character on this line; another line that plays it ends.
    void Play(int64_t id);

    Server& server;
    const std::string game;  // which game server this is; empty: the platform server
    std::string token;       // the proof of the login that opened the line
    int64_t account = 0;
    int64_t character = 0;

private:
    bool IsStalled() const;
    void Receive();
    void Take(const Frame& frame);
    void Handle(const Msg::Message& request);
    void Answer(const CommandInfo& info, const Msg::Message& request);
    void Flush();
    void FlushLater();

    asio::ip::tcp::socket mSocket;
    FrameReader mReader;
    bool mIsLeaving = false;  // closes as soon as everything is sent
    bool mIsHesitating = false, mIsGone = false;
    int mPort = 0;
    uint64_t mReceived = 0, mSent = 0;      // bytes received and sent
    std::vector<Frame> mFrames;             // received, and not yet handled
    const CommandInfo* mRequest = nullptr;  // the request that is being answered
    std::string mUnconfirmed, mWaiting, mGoingOut;
};

}  // namespace practice
