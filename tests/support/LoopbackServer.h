#pragma once
#include "standard.h"

inline std::string Bytes(std::initializer_list<int> values) { return {values.begin(), values.end()}; }

// The other end of the wire, on this machine: takes one client at a time and lets a test say every byte.
class LoopbackServer {
public:
    LoopbackServer();
    ~LoopbackServer();
    LoopbackServer(const LoopbackServer&) = delete;
    LoopbackServer& operator=(const LoopbackServer&) = delete;

    int Port() const { return mPort; }
    // The next client; false when none comes within half a minute.
    bool Accept();
    void Send(std::string_view bytes);
    // So many bytes, or what came before the end or within half a minute.
    std::string Receive(size_t count);
    void Drop();  // the client
    void Close();

private:
    int mListening = -1;
    int mClient = -1;
    int mPort = 0;
};
