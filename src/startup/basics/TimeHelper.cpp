/*
 * Converts between calendar dates, ticks since the year 1 and the client's millisecond clock,
 * going through days or seconds since 1970.
 */
#include "startup/basics/TimeHelper.h"

#include <ctime>

#include "engine/Outside.h"

using namespace std::chrono;

namespace {

sys_days DaysSinceEpoch(int64_t ticks) {
    const int64_t seconds = ticks / TimeSpan::TicksPerSecond - TimeHelper::epoch / TimeSpan::TicksPerSecond;
    // Rounds down, not towards zero: one second before 1970 belongs to day -1, 1969-12-31.
    return floor<days>(sys_seconds(std::chrono::seconds(seconds)));
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    // A day past the month's end runs on into the next: 31 April becomes 1 May.
    const sys_days date = std::chrono::year(year) / month / day;
    const int64_t seconds = date.time_since_epoch().count() * int64_t{86'400} + hour * 3600 + minute * 60 + second;
    mTicks = TimeHelper::epoch + seconds * TimeSpan::TicksPerSecond;
}

DateTime DateTime::Now() {
    const int64_t now = TimeHelper::ClientNow();
    const auto seconds = static_cast<std::time_t>(now / 1000);
    std::tm local{};
    localtime_r(&seconds, &local);
    // The offset is in seconds east of UTC, so at UTC+1 it adds 3600.
    return TimeHelper::GreenwishTime(now, true) + TimeSpan::FromSeconds(local.tm_gmtoff);
}

int DateTime::DaysInMonth(int year, int month) {
    const year_month_day_last last = std::chrono::year(year) / month / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

year_month_day DateTime::Calendar() const { return year_month_day(DaysSinceEpoch(mTicks)); }

int64_t TimeHelper::ClientNow() { return engine::Outside::Clock(); }
