#pragma once
#include "standard.h"

inline std::string Bytes(std::initializer_list<int> values) { return {values.begin(), values.end()}; }

// A server on this machine: it takes one client at a time, and sends only the bytes that the test gives it.
class LoopbackServer {
public:
    LoopbackServer();
    ~LoopbackServer();
    LoopbackServer(const LoopbackServer&) = delete;
    LoopbackServer& operator=(const LoopbackServer&) = delete;

    int Port() const { return mPort; }
    // Waits for the next client; returns false when none comes within half a minute.
    bool Accept();
    void Send(std::string_view bytes);
    // Returns `count` bytes; fewer if the client ends or half a minute is over.
    std::string Receive(size_t count);
    void Drop();  // ends the connection to the client
    void Close();

private:
    int mListening = -1;
    int mClient = -1;
    int mPort = 0;
};
