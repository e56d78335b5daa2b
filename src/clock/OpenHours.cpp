#include "clock/OpenHours.h"

#include "engine/Format.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Tasks.h"

namespace VurHotfixRunTime {

namespace {
constexpr int64_t kNear = kHour / 2;
}

std::string OpenHours::Opening::Text() const {
    // Counts hours from the day on which the opening begins: its end at midnight reads 24:00.
    const auto hour = [this](int64_t time) { return time / kHour - begin / kDay * 24; };
    return engine::Format("{0:D2}:00-{1:D2}:00", hour(begin), hour(end));
}

OpenHours OpenHours::OfModule(int module) {
    std::vector<std::pair<int, int>> hours;
    if (const ModuleBase* row = ModuleBaseManager::instance().Find(module))
        for (const int hour : row->refresh.Times) hours.emplace_back(hour, hour + 1);
    return OpenHours(std::move(hours));
}

OpenHours::OpenHours(std::vector<std::pair<int, int>> hours) : mHours(std::move(hours)) { std::ranges::sort(mHours); }

std::vector<OpenHours::Opening> OpenHours::OfDay(int64_t time) const {
    const int64_t day = time / kDay * kDay;
    std::vector<Opening> openings;
    for (const auto& [from, to] : mHours) openings.push_back({day + from * kHour, day + to * kHour});
    return openings;
}

std::vector<OpenHours::Opening> OpenHours::Around(int64_t time) const {
    std::vector<Opening> openings;
    for (const int64_t day : {time - kDay, time, time + kDay})
        for (const Opening& opening : OfDay(day)) openings.push_back(opening);
    return openings;
}

OpenHours::Phase OpenHours::At(int64_t time) const {
    Phase phase = Phase::Closed;
    for (const auto& [begin, end] : Around(time)) {
        if (begin <= time && time < end) return Phase::Open;
        if (begin - kNear <= time && time < begin) phase = Phase::Soon;
        if (end <= time && time < end + kNear && phase == Phase::Closed) phase = Phase::JustOver;
    }
    return phase;
}

std::optional<OpenHours::Opening> OpenHours::Next(int64_t now) const {
    for (const Opening& opening : Around(now))
        if (now < opening.end) return opening;
    return {};
}

}  // namespace VurHotfixRunTime
