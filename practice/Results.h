#pragma once
#include "protocol/ErrorCode.h"

namespace practice {

// Of the results on the wire, those that most requests know.
constexpr int32_t kOk = 0;
constexpr int32_t kRefused = static_cast<int32_t>(Msg::ErrorCode::Fail);
constexpr int32_t kTooLittle = static_cast<int32_t>(Msg::ErrorCode::Insufficient);  // to pay with

}  // namespace practice
