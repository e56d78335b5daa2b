/*
 * Keeps client and server in lockstep over a blocking socket of its own, with one exchange of text
 * lines per call of Go: the client reports its time and the bytes it has sent, the server answers
 * with its own counts, and Go returns once those bytes have arrived. Bytes read past the end of an
 * answer stay in mText for the next call.
 */
#include "framework/net/Pace.h"

#include <sstream>
#include <thread>

#include "engine/RealWait.h"
#include "engine/Time.h"
#include "framework/net/TcpService.h"

namespace VurHotfixRunTime {

namespace {

// Polls with short sleeps, since the awaited state changes on other threads, and gives up after
// two minutes.
void Await(const std::function<bool()>& holds) {
    using namespace std::chrono;
    const auto patience = steady_clock::now() + minutes(2);
    while (!holds()) {
        if (steady_clock::now() > patience) throw std::runtime_error("the server does not keep pace");
        std::this_thread::sleep_for(microseconds(20));
    }
}

}  // namespace

Pace::Pace(const std::string& server) {
    const size_t colon = server.find(':');
    asio::connect(mSocket,
                  asio::ip::tcp::resolver(mContext).resolve(server.substr(0, colon), server.substr(colon + 1)));
    // Without this, the system may hold back a short line to join it with later data.
    mSocket.set_option(asio::ip::tcp::no_delay(true));
    asio::write(mSocket, asio::buffer(std::string("GET /pace HTTP/1.1\r\n\r\n")));
    asio::read_until(mSocket, asio::dynamic_buffer(mText), '\n');  // waits until the server says that it is ready
    mText.clear();
}

void Pace::Go() {
    engine::RealWait::WaitForAll();
    const auto lines = TcpService::Connections();
    Await([&] { return std::ranges::none_of(lines, [](const auto& line) { return line->IsConnecting(); }); });
    // At 1.5 seconds, with 42 bytes sent from local port 50123, the line reads "1500 50123:42".
    std::ostringstream said;
    said << std::llround(engine::Time::UnscaledNow() * 1000);
    for (const auto& line : lines)
        if (line->IsOpen()) said << ' ' << line->Port() << ':' << line->BytesSent();
    said << '\n';
    asio::write(mSocket, asio::buffer(said.str()));

    const size_t length = asio::read_until(mSocket, asio::dynamic_buffer(mText), '\n');
    std::istringstream answer(mText.substr(0, length));
    mText.erase(0, length);
    std::map<int, uint64_t> sent;  // bytes that the server has sent, by port
    int port = 0;
    char colon = 0;
    uint64_t count = 0;
    while (answer >> port >> colon >> count) sent[port] = count;
    for (const auto& line : lines)
        Await([&] {
            // The answer is not read again, so an open line whose port it lacks is awaited until
            // that line closes or patience ends.
            const auto open = sent.find(line->Port());
            return !line->IsOpen() || (open != sent.end() && line->BytesReceived() >= open->second);
        });
    TcpService::HoldBack();  // otherwise chance decides in which frame a new connection is reported
}

}  // namespace VurHotfixRunTime
