#pragma once
#include "clock/HeartBeatController.h"

namespace VurHotfixRunTime {

// What opens at fixed hours of every day, by the server's clock. Times are its milliseconds.
//
//   const OpenHours hours = OpenHours::OfModule(19);              // an hour from each that its row of ModuleBase lists
//   if (hours.Now() != OpenHours::Phase::Open) return ShowTips(kNotYet);
//   const auto next = hours.Next();                               // the opening that runs, else the one that comes
class OpenHours {
public:
    struct Opening {
        int64_t begin, end;
        std::string Text() const;  // "12:00-13:00"
    };
    // Soon is the half hour before an opening, JustOver the one after; Closed any other time between two.
    enum class Phase { Closed, Soon, Open, JustOver };

    // Without such a row it never opens.
    static OpenHours OfModule(int module);
    // From the first to the second full hour of the day, 0 to 24.
    explicit OpenHours(std::vector<std::pair<int, int>> hours);

    Phase Now() const { return At(HeartBeatController::MSecond()); }
    Phase At(int64_t time) const;
    // After the day's last one that is tomorrow's first.
    std::optional<Opening> Next(int64_t now = HeartBeatController::MSecond()) const;
    // Of the day in which the time lies, in order.
    std::vector<Opening> OfDay(int64_t time = HeartBeatController::MSecond()) const;

private:
    std::vector<Opening> Around(int64_t time) const;  // from yesterday to tomorrow
    std::vector<std::pair<int, int>> mHours;
};

}  // namespace VurHotfixRunTime
