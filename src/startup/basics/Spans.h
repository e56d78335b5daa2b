#pragma once
#include "standard.h"

// Spans of time in milliseconds, as clocks and servers count them.
constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;
