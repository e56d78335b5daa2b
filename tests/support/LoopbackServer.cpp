/*
 * Wraps a listening loopback socket and one client connection in blocking calls with a time limit
 * on waiting for input. Accept has to succeed before Send and Receive can reach a client. A
 * descriptor of -1 means closed, so Drop and Close may be repeated.
 */
#include "support/LoopbackServer.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr int kPatience = 30'000;  // milliseconds

bool Readable(int socket) {
    pollfd waiting{socket, POLLIN, 0};
    // A timeout gives 0 and an error -1, and both count as not readable. A closed connection does
    // count as readable: recv then returns 0.
    return poll(&waiting, 1, kPatience) > 0;
}

}  // namespace

LoopbackServer::LoopbackServer() : mListening(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    auto* address = reinterpret_cast<sockaddr*>(&place);
    if (bind(mListening, address, size) || listen(mListening, 8) || getsockname(mListening, address, &size))
        throw std::runtime_error("no loopback server");
    mPort = ntohs(place.sin_port);
}

LoopbackServer::~LoopbackServer() { Close(); }

bool LoopbackServer::Accept() {
    // Resets mClient to -1, so that the result is false when nobody comes.
    Drop();
    if (Readable(mListening)) mClient = accept(mListening, nullptr, nullptr);
    return mClient >= 0;
}

void LoopbackServer::Send(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t sent = send(mClient, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        bytes = bytes.substr(static_cast<size_t>(sent));
    }
}

std::string LoopbackServer::Receive(size_t count) {
    std::string bytes(count, 0);
    size_t held = 0;
    while (held < count && Readable(mClient)) {
        // Four bytes may arrive as 1 and 3, so each piece is written behind the last, and the wait
        // starts anew for each.
        const ssize_t received = recv(mClient, bytes.data() + held, count - held, 0);
        if (received <= 0) break;
        held += static_cast<size_t>(received);
    }
    bytes.resize(held);
    return bytes;
}

void LoopbackServer::Drop() {
    if (mClient >= 0) close(mClient);
    mClient = -1;
}

void LoopbackServer::Close() {
    Drop();
    if (mListening >= 0) close(mListening);
    mListening = -1;
}
