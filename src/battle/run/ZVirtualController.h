#pragma once
#include <deque>

#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct ZVirtualEvent {};  // a recorded command has come
struct ZGetInfoEvent {};

// Keeps commands that the server has recorded, to be played back. Passes the server's texts to the host application.
class ZVirtualController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    void ReqZVirtual();
    // Removes and returns the data of the oldest command; no value if none is left.
    std::optional<std::string> GetByte();
    void OnReset() { mByteDict.clear(); }

    void C2L_ZGetInfo(const std::string& paramater);

    std::string ZGetInfo;  // the server's last answer, a JSON text

private:
    struct Replies;
    std::deque<std::pair<int, std::string>> mByteDict;  // commands with their numbers, in the order in which they came
};

}  // namespace VurHotfixRunTime
