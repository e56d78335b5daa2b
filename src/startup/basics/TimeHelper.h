#pragma once
#include "standard.h"

// A span of time in ticks of 100 nanoseconds; negative ones run backwards.
class TimeSpan {
public:
    static constexpr int64_t TicksPerMillisecond = 10'000, TicksPerSecond = 10'000'000;

    constexpr explicit TimeSpan(int64_t ticks = 0) : mTicks(ticks) {}
    static constexpr TimeSpan FromSeconds(int64_t seconds) { return TimeSpan(seconds * TicksPerSecond); }

    constexpr int64_t Ticks() const { return mTicks; }
    constexpr int Days() const { return static_cast<int>(mTicks / (86'400 * TicksPerSecond)); }
    constexpr int Hours() const { return static_cast<int>(mTicks / (3600 * TicksPerSecond) % 24); }
    constexpr int Minutes() const { return static_cast<int>(mTicks / (60 * TicksPerSecond) % 60); }
    constexpr int Seconds() const { return static_cast<int>(mTicks / TicksPerSecond % 60); }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalSeconds() const { return static_cast<double>(mTicks) / TicksPerSecond; }
    constexpr TimeSpan operator-() const { return TimeSpan(-mTicks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t mTicks;
};

// A date and time of day without a time zone, in ticks since the start of the year 1.
class DateTime {
public:
    constexpr explicit DateTime(int64_t ticks = 0) : mTicks(ticks) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime Now();  // on the device's local clock
    static int DaysInMonth(int year, int month);

    constexpr int64_t Ticks() const { return mTicks; }
    int Year() const { return static_cast<int>(Calendar().year()); }
    int Month() const { return static_cast<int>(static_cast<unsigned>(Calendar().month())); }
    int Day() const { return static_cast<int>(static_cast<unsigned>(Calendar().day())); }
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(mTicks % (86'400 * TimeSpan::TicksPerSecond)); }
    constexpr DateTime Date() const { return DateTime(mTicks - TimeOfDay().Ticks()); }
    constexpr DateTime AddDays(int days) const { return *this + TimeSpan::FromSeconds(days * int64_t{86'400}); }

    constexpr DateTime operator+(TimeSpan span) const { return DateTime(mTicks + span.Ticks()); }
    constexpr DateTime operator-(TimeSpan span) const { return DateTime(mTicks - span.Ticks()); }
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(mTicks - other.mTicks); }
    constexpr auto operator<=>(const DateTime&) const = default;

private:
    std::chrono::year_month_day Calendar() const;
    int64_t mTicks;
};

// The client's clock in milliseconds since 1970-01-01 UTC, and the dates of such moments.
class TimeHelper {
public:
    static constexpr int64_t epoch = 621'355'968'000'000'000;
    static constexpr int64_t serverEpoch = 621'356'256'000'000'000;

    static int64_t ClientNow();
    static int64_t ClientNowSeconds() { return ClientNow() / 1000; }
    static int64_t Now() { return ClientNow(); }
    // Returns the UTC date and time of a moment or, when isTime is false, the UTC+8 one that players read.
    static constexpr DateTime GreenwishTime(int64_t milliseconds, bool isTime) {
        return DateTime((isTime ? epoch : serverEpoch) + milliseconds * TimeSpan::TicksPerMillisecond);
    }
};

// Returns the time left until the server refreshes something. The server sends that moment in UTC+8, but written as if
// it were UTC. So the moment is read as UTC, and the present time as UTC+8. Not in use: windows count down with
// CountDownTo (ui/widgets/Countdown.h).
class RefreshTimeHelper {
public:
    explicit RefreshTimeHelper(int64_t refreshTime) : mRefreshTime(refreshTime) {}
    TimeSpan Update() const {
        return TimeHelper::GreenwishTime(mRefreshTime, true) - TimeHelper::GreenwishTime(TimeHelper::Now(), false);
    }
    TimeSpan UpdatePassTimes() const { return -Update(); }

private:
    int64_t mRefreshTime;
};
