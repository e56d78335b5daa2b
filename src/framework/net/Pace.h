#pragma once
#include <asio.hpp>

#include "standard.h"

namespace VurHotfixRunTime {

// Keeps a journey at one pace with its practice server (practice/Pace.h): before each frame all that was begun outside
// of the frames is done, everything that was said has arrived on both sides, and the server's time is that of the
// frames.
class Pace {
public:
    explicit Pace(const std::string& server);  // HOST:PORT of its web
    void Go();

private:
    asio::io_context mContext;
    asio::ip::tcp::socket mSocket{mContext};
    std::string mText;
};

}  // namespace VurHotfixRunTime
