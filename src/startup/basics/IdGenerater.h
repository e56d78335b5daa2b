#pragma once
#include <atomic>

#include "standard.h"

// Makes ids, on any thread, from the application's number, the current second and a counter.
class IdGenerater {
public:
    static int64_t GenerateId();
    static int64_t AppId() { return sAppId; }
    static void SetAppId(int64_t id) { sAppId = id; }

private:
    static inline std::atomic<int64_t> sAppId{0};
    static inline std::atomic<uint16_t> sValue{0};
};
