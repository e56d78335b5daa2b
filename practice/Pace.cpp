#include "practice/Pace.h"

#include <sstream>

#include "practice/Clock.h"
#include "practice/Results.h"
#include "practice/Say.h"
#include "practice/Server.h"

namespace practice {

void Pace::Begin(asio::ip::tcp::socket socket) {
    mSocket = std::make_unique<asio::ip::tcp::socket>(std::move(socket));
    mSocket->set_option(asio::ip::tcp::no_delay(true));
    StopClock();
    mStart = Stopped;
    asio::write(*mSocket, asio::buffer("\n", 1));
    Read();
}

void Pace::End() {
    mSocket.reset();
    mDue.clear();
}

void Pace::Read() {
    asio::async_read_until(*mSocket, asio::dynamic_buffer(mText), '\n', [this](std::error_code error, size_t length) {
        if (error) return;  // the client has ended
        std::istringstream line(mText.substr(0, length));
        mText.erase(0, length);
        mLines.clear();
        line >> mTime;
        int port = 0;
        char colon = 0;
        uint64_t sent = 0;
        while (line >> port >> colon >> sent) mLines[port] = sent;
        mIsAsked = true;
        Check();
    });
}

bool Pace::HasReceivedAll() const {
    std::set<int> open;
    for (const auto& session : mServer.Sessions()) {
        const auto line = mLines.find(session->Port());
        if (line == mLines.end() ? !session->IsGone() : session->BytesReceived() < line->second) return false;
        open.insert(session->Port());
    }
    return std::ranges::all_of(
        mLines, [&](const auto& line) { return open.contains(line.first) || mClosed.contains(line.first); });
}

void Pace::Check() {
    if (!mIsAsked || !HasReceivedAll()) return;
    mIsAsked = false;
    Pass();
    std::ostringstream answer;
    for (const auto& session : mServer.Sessions()) answer << session->Port() << ':' << session->BytesSent() << ' ';
    answer << '\n';
    mAnswer = answer.str();
    asio::async_write(*mSocket, asio::buffer(mAnswer), [this](std::error_code error, size_t) {
        if (!error) Read();
    });
}

void Pace::Pass() {
    for (const auto& session : std::vector(mServer.Sessions())) session->TakeReceived();
    Stopped = mStart + mTime;
    while (!mDue.empty() && mDue.begin()->first <= mTime) {
        const auto due = mDue.extract(mDue.begin());
        try {
            due.mapped()();
        } catch (const std::exception& error) {
            Say("{}", error.what());
        } catch (const Refusal&) {  // drops the refusal: no request waits for its code
        }
    }
}

void Pace::After(std::chrono::milliseconds wait, std::function<void()> work) {
    mDue.emplace(mTime + wait.count(), std::move(work));
}

}  // namespace practice
