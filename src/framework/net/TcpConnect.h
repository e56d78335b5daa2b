#pragma once
#ifdef __SANITIZE_THREAD__  // this sanitizer does not see fences; locks in asio's queue do the same work
#define ASIO_DISABLE_FENCED_BLOCK
#endif
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/steady_timer.hpp>
#include <atomic>
#include <deque>

#include "framework/net/FrameReader.h"

namespace VurHotfixRunTime {

// One connection from its connect to its end. Its socket belongs to the worker thread; Send and Close are for the
// main thread, and everything that happens is told to the handlers on the worker thread.
class TcpConnect : public std::enable_shared_from_this<TcpConnect> {
public:
    enum class State { Initliaze, Connected, ConnectFailed, DisconnectRecvError, DisconnectSendError, Close };
    struct Handlers {
        std::function<void(Frame)> frame;
        std::function<void(State)> changed;  // called with each new state, except after Close
        std::function<bool()> isBehind;      // while true, no more frames are read
    };

    TcpConnect(asio::io_context& worker, Handlers handlers);

    void Connect(const std::string& host, int port);
    // Sends the bytes; returns false when the connection is not open. They wait while the peer reads slowly.
    bool Send(std::string bytes);
    // Ends the connection once what was sent before is on its way.
    void Close();

    // Pace reads these: the connection's state and port, and the number of bytes sent and received.
    bool IsConnecting() const { return mState != State::Close && mTold == State::Initliaze; }
    bool IsOpen() const { return mState != State::Close && mTold == State::Connected; }
    int Port() const { return mLocalPort; }
    uint64_t BytesSent() const { return mSent; }
    uint64_t BytesReceived() const { return mReceived; }

private:
    using Error = std::error_code;

    void OnResolved(const Error& error, const asio::ip::tcp::resolver::results_type& places);
    void OnConnected(const Error& error);
    void Receive();
    void OnReceive(const Error& error, size_t count);
    void Write();
    void OnWritten(const Error& error);
    void StartDeadline(std::chrono::milliseconds time, State state, std::string_view why);
    void StopDeadline();
    void End(State state, const std::string& why);
    void CloseSocket();

    Handlers mHandlers;
    std::string mHost;
    int mPort = 0;
    std::atomic<State> mState = State::Initliaze;
    std::atomic<State> mTold = State::Initliaze;  // the last state that the handlers were told
    std::atomic<int> mLocalPort = 0;
    uint64_t mSent = 0;
    std::atomic<uint64_t> mReceived = 0;

    asio::io_context& mWorker;
    asio::ip::tcp::resolver mResolver;
    asio::ip::tcp::socket mSocket;
    asio::steady_timer mDeadline, mPause;
    FrameReader mReader;
    std::deque<std::string> mUnsent;
    bool mIsClosing = false;
};

}  // namespace VurHotfixRunTime
