#pragma once
#include <asio.hpp>

#include "standard.h"

namespace VurHotfixRunTime {

// Keeps a journey in step with its practice server (practice/Pace.h). Before each frame, Go waits until all
// background work is done and both sides have received everything that was sent; the server's time follows that of
// the frames.
class Pace {
public:
    explicit Pace(const std::string& server);  // HOST:PORT of the server's web pages
    void Go();

private:
    asio::io_context mContext;
    asio::ip::tcp::socket mSocket{mContext};
    std::string mText;
};

}  // namespace VurHotfixRunTime
