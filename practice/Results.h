#pragma once
#include "framework/messages/Message.h"
#include "protocol/ErrorCode.h"

namespace practice {

using Msg::ErrorCode;

// Result codes that most requests can have.
constexpr int32_t kOk = 0;
constexpr int32_t kRefused = static_cast<int32_t>(ErrorCode::Fail);
constexpr int32_t kTooLittle = static_cast<int32_t>(ErrorCode::Insufficient);  // too little to pay with

// Thrown to refuse a request: undoes all that the answer has changed or told. The reply then carries the code.
struct Refusal {
    int32_t code;
    uint8_t first = 0, second = 0;
    std::shared_ptr<Msg::Message> reply;  // has the code, and the fields that were filled in before
};
std::string WhyOf(const Refusal& refusal);  // the reason, as players read it
[[noreturn]] inline void Refuse(int32_t code = kRefused) { throw Refusal{code}; }
[[noreturn]] inline void Refuse(ErrorCode code) { Refuse(static_cast<int32_t>(code)); }

// Returns what was found, or refuses the request.
template <class Found>
auto& Need(const Found& found, int32_t code = kRefused) {
    if (!found) Refuse(code);
    return *found;
}
template <class Found>
auto& Need(const Found& found, ErrorCode code) {
    return Need(found, static_cast<int32_t>(code));
}

}  // namespace practice
