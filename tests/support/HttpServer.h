#pragma once
#include "standard.h"

#include <atomic>
#include <thread>

// A web server on loopback that answers exactly the bytes a test gives it, then closes the connection.
class HttpServer {
public:
    using Answer = std::function<std::string(const std::string& request)>;  // headers and body, as received
    explicit HttpServer(Answer answer);
    ~HttpServer();
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(mPort) + "/"; }

    static std::string Reply(const std::string& body, const std::string& status = "200 OK");

private:
    void Serve();
    void Handle(int connection) const;

    Answer mAnswer;
    int mListening, mPort = 0;
    std::atomic<bool> mEnding = false;
    std::thread mThread;
};
