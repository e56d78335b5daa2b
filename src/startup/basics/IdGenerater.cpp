/*
 * Packs the application's number from bit 48, the seconds from bit 16 and a wrapping counter
 * below.
 */
#include "startup/basics/IdGenerater.h"

#include "startup/basics/TimeHelper.h"

int64_t IdGenerater::GenerateId() {
    const uint16_t value = ++sValue;
    return static_cast<int64_t>(static_cast<uint64_t>(sAppId.load()) << 48 |
                                static_cast<uint64_t>(TimeHelper::ClientNowSeconds()) << 16 | value);
}
