#pragma once
#include <thread>

#include "framework/net/TcpConnect.h"

namespace VurHotfixRunTime {

// Keeps the connections by server id, and what their worker thread has received for the main thread.
class TcpService {
public:
    TcpService();
    ~TcpService();

    void ConnectServer(int server, const std::string& host, int port);
    void DisconnectServer(int server);
    bool Send(int server, std::string bytes);

    // Passes on what has arrived, in its order; a flood is spread over several calls. State changes of a connection
    // that was replaced or closed are left out; its frames are not.
    void Process(const std::function<void(Frame)>& frame,
                 const std::function<void(int server, TcpConnect::State)>& changed);

    // Pace calls both. After HoldBack, Process passes on only what had arrived by then, until HoldBack is called again.
    static std::vector<std::shared_ptr<TcpConnect>> Connections();
    static void HoldBack();

private:
    struct Arrival {
        int server;
        std::weak_ptr<TcpConnect> from;
        std::variant<Frame, TcpConnect::State> what;
    };
    void Add(Arrival arrival);
    std::optional<Arrival> Next();
    static size_t Size(const Arrival& arrival);

    asio::io_context mWorker;
    asio::executor_work_guard<asio::io_context::executor_type> mKeepRunning;
    std::map<int, std::shared_ptr<TcpConnect>> mConnections;
    std::mutex mLock;
    std::deque<Arrival> mArrived;
    size_t mReady = std::numeric_limits<size_t>::max();  // how many arrivals may still be passed on
    std::atomic<size_t> mHeld = 0;                       // bytes in all arrivals
    std::thread mThread;
    static inline TcpService* sCurrent = nullptr;
};

}  // namespace VurHotfixRunTime
