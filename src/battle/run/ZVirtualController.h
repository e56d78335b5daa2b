#pragma once
#include <deque>

#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct ZVirtualEvent {};  // a recorded command has come
struct ZGetInfoEvent {};

// Commands that the server has recorded to be played back, and what the channel's host application wants to know of it.
class ZVirtualController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    void ReqZVirtual();
    // The oldest one, as it would have come in a frame; it is gone then. None when there are no more.
    std::optional<std::string> GetByte();
    void OnReset() { mByteDict.clear(); }

    void C2L_ZGetInfo(const std::string& paramater);

    std::string ZGetInfo;  // the last answer, a JSON text

private:
    struct Replies;
    std::deque<std::pair<int, std::string>> mByteDict;  // by number, as they came
};

}  // namespace VurHotfixRunTime
