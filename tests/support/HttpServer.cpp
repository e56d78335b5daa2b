/*
 * Serves HTTP on loopback from its own thread, one connection at a time. Handle reads a whole
 * request, passes it to mAnswer and sends the returned text unchanged. The test's function
 * therefore runs on the server's thread.
 */
#include "support/HttpServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

size_t BodyLength(const std::string& headers) {
    const size_t found = headers.find("Content-Length: ");
    // 16 is the length of the searched text, and stoul stops at the end of the number.
    return found == std::string::npos ? 0 : std::stoul(headers.substr(found + 16));
}

}  // namespace

HttpServer::HttpServer(Answer answer) : mAnswer(std::move(answer)), mListening(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (::bind(mListening, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(mListening, 16) != 0)
        throw std::runtime_error("no loopback server");
    ::getsockname(mListening, reinterpret_cast<sockaddr*>(&address), &size);
    // bind got port 0, so the system chose a free one, which getsockname wrote into address.
    mPort = ntohs(address.sin_port);
    mThread = std::thread([this] { Serve(); });
}

HttpServer::~HttpServer() {
    // Comes before the shutdown: once accept fails, Serve has to see it and leave its loop.
    mEnding = true;
    ::shutdown(mListening, SHUT_RDWR);  // wakes the thread out of accept
    mThread.join();
    ::close(mListening);
}

std::string HttpServer::Reply(const std::string& body, const std::string& status) {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

void HttpServer::Serve() {
    while (!mEnding) {
        const int connection = ::accept(mListening, nullptr, nullptr);
        if (connection < 0) continue;
        Handle(connection);
        ::close(connection);
    }
}

void HttpServer::Handle(int connection) const {
    std::string request;
    std::array<char, 4096> part;
    size_t end = std::string::npos;
    // The length is checked only once the blank line is found. Headers that end at 100 with a
    // Content-Length of 20 need 100 + 4 + 20 = 124 bytes.
    while (end == std::string::npos || request.size() < end + 4 + BodyLength(request)) {
        const ssize_t got = ::recv(connection, part.data(), part.size(), 0);
        if (got <= 0) return;
        request.append(part.data(), static_cast<size_t>(got));
        end = request.find("\r\n\r\n");
    }
    std::string_view answer;
    const std::string whole = mAnswer(request);
    for (answer = whole; !answer.empty();) {
        // send may take only a part, so the rest goes out in the next round. MSG_NOSIGNAL turns a
        // vanished client into an error instead of a signal that ends the process.
        const ssize_t sent = ::send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        answer.remove_prefix(static_cast<size_t>(sent));
    }
}
