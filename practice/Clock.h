#pragma once
#include "standard.h"

namespace practice {

constexpr int64_t kHour = 3600 * 1000, kDay = 24 * kHour;

// Milliseconds since 1970, as all times on the wire.
inline int64_t Now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}
inline int64_t NextMidnight() { return (Now() / kDay + 1) * kDay; }

// A number from the first to the last.
int Random(int first, int last);

}  // namespace practice
