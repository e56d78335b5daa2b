#pragma once
#include "clock/HeartBeatController.h"

namespace VurHotfixRunTime {

// Tells when a feature is open that opens at fixed hours of every day. Times are milliseconds of the server's clock.
//
//   const OpenHours hours = OpenHours::OfModule(19);              // one hour from each that row 19 of ModuleBase lists
//   if (hours.Now() != OpenHours::Phase::Open) return ShowTips(kNotYet);
//   const auto next = hours.Next();                               // the opening that runs, else the next one
class OpenHours {
public:
    struct Opening {
        int64_t begin, end;
        std::string Text() const;  // returns "12:00-13:00"
    };
    // Soon is the half hour before an opening, JustOver the half hour after it; Closed is any other time.
    enum class Phase { Closed, Soon, Open, JustOver };

    // Returns the opening hours of a module; it never opens when ModuleBase has no row of it.
    static OpenHours OfModule(int module);
    // Each pair is an opening: from the first to the second full hour of the day, 0 to 24.
    explicit OpenHours(std::vector<std::pair<int, int>> hours);

    Phase Now() const { return At(HeartBeatController::MSecond()); }
    Phase At(int64_t time) const;
    // Returns the opening that runs, else the next one: after today's last, tomorrow's first.
    std::optional<Opening> Next(int64_t now = HeartBeatController::MSecond()) const;
    // Returns all openings of the day in which the time lies, in order.
    std::vector<Opening> OfDay(int64_t time = HeartBeatController::MSecond()) const;

private:
    std::vector<Opening> Around(int64_t time) const;  // all openings from yesterday to tomorrow
    std::vector<std::pair<int, int>> mHours;
};

}  // namespace VurHotfixRunTime
