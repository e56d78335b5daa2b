#include "clock/OpenHours.h"

#include <gmock/gmock.h>

#include "startup/basics/Spans.h"
#include "tables/catalogue/Tasks.h"
#include "tools/tables/TablePacker.h"

namespace VurHotfixRunTime {

namespace {

using Phase = OpenHours::Phase;

constexpr int64_t kToday = 19'676 * kDay;
constexpr int64_t At(int hour, int minute = 0) { return kToday + hour * kHour + minute * 60'000; }

}  // namespace

TEST(OpenHours, OpenForAnHourWithHalfAnHourAround) {
    auto& modules = ModuleBaseManager::instance();
    ASSERT_TRUE(modules.Load(TablePacker::Pack(modules, R"([{"id": 19, "refresh": [19, 12]}])")));
    const OpenHours hours = OpenHours::OfModule(19);
    struct Case {
        int64_t now;
        Phase phase;
        int64_t begin;
    };
    for (const Case& at : {
             Case{At(11, 30) - 1, Phase::Closed, At(12)},
             Case{At(11, 30), Phase::Soon, At(12)},
             Case{At(12), Phase::Open, At(12)},
             Case{At(13) - 1, Phase::Open, At(12)},
             Case{At(13), Phase::JustOver, At(19)},
             Case{At(13, 30), Phase::Closed, At(19)},
             Case{At(23), Phase::Closed, At(36)},
         }) {
        EXPECT_EQ(hours.At(at.now), at.phase) << (at.now - kToday) / 60'000;
        EXPECT_EQ(hours.Next(at.now)->begin, at.begin) << (at.now - kToday) / 60'000;
    }
    EXPECT_EQ(hours.OfDay(At(5))[1].Text(), "19:00-20:00");
}

TEST(OpenHours, MayTouchEachOtherAndMidnight) {
    const OpenHours hours({{22, 23}, {23, 24}});
    EXPECT_EQ(hours.At(At(23)), Phase::Open);
    EXPECT_EQ(hours.At(At(0, 10)), Phase::JustOver);
    EXPECT_EQ(hours.OfDay(kToday)[1].Text(), "23:00-24:00");

    const OpenHours never = OpenHours::OfModule(-1);
    EXPECT_EQ(never.At(At(12)), Phase::Closed);
    EXPECT_FALSE(never.Next(At(12)));
}

}  // namespace VurHotfixRunTime
