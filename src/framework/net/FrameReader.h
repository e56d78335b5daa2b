#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// A frame begins with two bytes for the length of what follows, the high byte first; then come the opcode's two bytes
// and the message. A whole frame takes 65,535 bytes at most.
using Frame = std::string;  // without its length
constexpr size_t MAX_BUFFER_SIZE = 65'535;

// Cuts frames out of a stream that arrives in pieces of any size.
class FrameReader {
public:
    // Returns the room for the next bytes of the stream.
    std::span<char> Room() { return std::span(mBuffer).subspan(mHeld); }
    // Passes on every frame that is complete after `count` new bytes were written to Room(). Returns false for an
    // impossible length: nothing after it can be understood.
    bool Received(size_t count, const std::function<void(Frame)>& frame) {
        mHeld += count;
        size_t at = 0;
        while (at + 2 <= mHeld) {
            const size_t length = Byte(at) << 8 | Byte(at + 1);
            if (length + 2 > MAX_BUFFER_SIZE) return false;
            if (at + 2 + length > mHeld) break;
            frame(mBuffer.substr(at + 2, length));
            at += 2 + length;
        }
        std::memmove(mBuffer.data(), mBuffer.data() + at, mHeld - at);
        mHeld -= at;
        return true;
    }

private:
    size_t Byte(size_t at) const { return static_cast<uint8_t>(mBuffer[at]); }

    std::string mBuffer = std::string(MAX_BUFFER_SIZE, 0);
    size_t mHeld = 0;
};

}  // namespace VurHotfixRunTime
