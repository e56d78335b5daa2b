/*
 * Runs one TCP connection as a chain of asynchronous steps on the worker: resolve, connect, then
 * receive again and again, while queued sends are written one after another. Connect, Send and
 * Close may be called from another thread, because they post their work to the worker; the socket,
 * timers and queue are used there without a lock, so one thread at a time must run it. The atomic
 * mState is what both sides share, and steps check it or the socket before going on. Pending
 * handlers hold a shared pointer, which keeps the object alive until they have run.
 */
#include "framework/net/TcpConnect.h"

#include <asio/connect.hpp>
#include <asio/post.hpp>
#include <asio/write.hpp>

#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using namespace std::chrono_literals;
using asio::ip::tcp;

namespace {
constexpr auto kConnectTime = 5000ms, kSendTime = 6000ms, kCloseTime = 500ms, kPause = 10ms;
constexpr int kSendBufferSize = 40'000;

std::string_view EndMessage(TcpConnect::State state) {
    switch (state) {
        case TcpConnect::State::ConnectFailed:
            return "-------- TcpConnect connect failed, host, port, msg = {0}, {1}, {2}";
        case TcpConnect::State::DisconnectSendError:
            return "---------- TcpConnect send error, host, port, msg = {0}, {1}, {2}";
        default: return "--------- TcpConnect receive error, host, port, msg = {0}, {1}, {2}";
    }
}
}  // namespace

TcpConnect::TcpConnect(asio::io_context& worker, Handlers handlers)
    : mHandlers(std::move(handlers)),
      mWorker(worker),
      mResolver(worker),
      mSocket(worker),
      mDeadline(worker),
      mPause(worker) {}

void TcpConnect::Connect(const std::string& host, int port) {
    mHost = host;
    mPort = port;
    asio::post(mWorker, [self = shared_from_this()] {
        // Close may have been called before this code gets its turn.
        if (self->mState != State::Initliaze) return;
        self->StartDeadline(kConnectTime, State::ConnectFailed, "no answer in time");
        self->mResolver.async_resolve(
            tcp::v4(), self->mHost, std::to_string(self->mPort),
            [self](const Error& error, const auto& places) { self->OnResolved(error, places); });
    });
}

void TcpConnect::OnResolved(const Error& error, const tcp::resolver::results_type& places) {
    if (mState != State::Initliaze) return;
    if (error) return End(State::ConnectFailed, error.message());
    asio::async_connect(mSocket, places,
                        [self = shared_from_this()](const Error& error, const auto&) { self->OnConnected(error); });
}

void TcpConnect::OnConnected(const Error& error) {
    if (mState != State::Initliaze) return;
    if (error) return End(State::ConnectFailed, error.message());
    StopDeadline();
    Error ignored;
    mSocket.set_option(asio::socket_base::send_buffer_size(kSendBufferSize), ignored);
    const auto place = mSocket.local_endpoint(ignored);
    // Stored before the state becomes Connected, so that whoever sees that state finds the port.
    mLocalPort = place.port();
    State expected = State::Initliaze;
    // Close may set the state from the other thread after the check above; a plain assignment
    // would overwrite it and revive a closed connection.
    if (!mState.compare_exchange_strong(expected, State::Connected)) return;
    mHandlers.changed(State::Connected);
    mTold = State::Connected;
    Receive();
}

void TcpConnect::Receive() {
    if (mState != State::Connected) return;  // the connection may have ended during the pause
    // While the consumer is behind, nothing is read and the question is asked again every 10 ms;
    // the system's buffers fill up meanwhile, and TCP slows the sender down.
    if (mHandlers.isBehind()) {
        mPause.expires_after(kPause);
        return mPause.async_wait([self = shared_from_this()](const Error& error) {
            if (!error) self->Receive();
        });
    }
    // The room is never empty: a frame that fills the whole buffer is complete and has been passed
    // on, so at least one byte is free.
    const auto room = mReader.Room();
    mSocket.async_receive(
        asio::buffer(room.data(), room.size()),
        [self = shared_from_this()](const Error& error, size_t count) { self->OnReceive(error, count); });
}

void TcpConnect::OnReceive(const Error& error, size_t count) {
    if (mState != State::Connected) return;
    if (error) return End(State::DisconnectRecvError, error.message());
    if (!mReader.Received(count, mHandlers.frame))
        return End(State::DisconnectRecvError, "a frame is longer than frames can be");
    // Counted after the frames were passed on, so a reader of the count knows that they have been
    // handed over.
    mReceived += count;
    Receive();
}

// True means that the bytes were queued, not that they were sent; they are dropped if the socket
// closes first.
bool TcpConnect::Send(std::string bytes) {
    if (mState != State::Connected) return false;
    mSent += bytes.size();
    asio::post(mWorker, [self = shared_from_this(), data = std::move(bytes)]() mutable {
        if (!self->mSocket.is_open()) return;
        self->mUnsent.push_back(std::move(data));
        // More than one entry means that a write is under way, and OnWritten will go on with the
        // queue. Two writes at once could mix their bytes.
        if (self->mUnsent.size() == 1) self->Write();
    });
    return true;
}

void TcpConnect::Write() {
    // The front entry must stay in the queue until OnWritten, as asio reads from its memory.
    // During closing each entry gets 500 ms of its own, so two entries may take a second.
    StartDeadline(mIsClosing ? kCloseTime : kSendTime, State::DisconnectSendError, "the peer takes nothing");
    asio::async_write(mSocket, asio::buffer(mUnsent.front()),
                      [self = shared_from_this()](const Error& error, size_t) { self->OnWritten(error); });
}

void TcpConnect::OnWritten(const Error& error) {
    // CloseSocket has emptied the queue by then, so pop_front below would have nothing to remove.
    if (!mSocket.is_open()) return;
    StopDeadline();
    if (error) return End(State::DisconnectSendError, error.message());
    mUnsent.pop_front();
    if (!mUnsent.empty())
        Write();
    else if (mIsClosing)
        CloseSocket();
}

void TcpConnect::Close() {
    // Set at once, so that no later Send is accepted and no error is reported any more. Entries
    // already queued are still written before the socket closes.
    mState = State::Close;
    asio::post(mWorker, [self = shared_from_this()] {
        self->mIsClosing = true;
        if (self->mUnsent.empty())
            self->CloseSocket();
        else
            self->StartDeadline(kCloseTime, State::Close, "");
    });
}

// Replaces the deadline that was running, as there is one timer for connecting, sending and
// closing. The text is kept as a view, so it must outlive the wait; the callers pass literals.
void TcpConnect::StartDeadline(std::chrono::milliseconds time, State state, std::string_view why) {
    mDeadline.expires_after(time);
    mDeadline.async_wait([self = shared_from_this(), state, why](const Error& error) {
        // A handler that was already queued when the deadline moved still runs without an error;
        // the expiry then lies in the future and shows that it is outdated.
        if (!error && self->mDeadline.expiry() <= std::chrono::steady_clock::now()) self->End(state, std::string(why));
    });
}

// Stops the deadline, even one that has just passed but whose handler has not run yet.
void TcpConnect::StopDeadline() { mDeadline.expires_at(std::chrono::steady_clock::time_point::max()); }

// Reports the connection's end once, and not at all when the main thread closed the connection itself.
void TcpConnect::End(State state, const std::string& why) {
    CloseSocket();
    // A failed exchange loads the current state into last, so the loop tries again after a chance
    // failure and stops once another end was recorded. This relies on the states of an ended
    // connection coming after Connected in the enumeration.
    State last = mState;
    while (last <= State::Connected)
        if (mState.compare_exchange_weak(last, state)) {
            Logger::LogWarningFormat(EndMessage(state), mHost, mPort, why);
            mHandlers.changed(state);
            // Set after the handler has returned, so the new value also says that the change was
            // passed on.
            mTold = state;
            return;
        }
}

// May run more than once or before a connection exists, hence the ignored errors. Cancelling the
// timers and closing the socket makes pending handlers finish and release their shared pointers.
void TcpConnect::CloseSocket() {
    Error ignored;
    StopDeadline();
    mPause.cancel();
    mResolver.cancel();
    mSocket.shutdown(tcp::socket::shutdown_both, ignored);
    mSocket.close(ignored);
    mUnsent.clear();
}

}  // namespace VurHotfixRunTime
