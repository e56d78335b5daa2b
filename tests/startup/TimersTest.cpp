#include <gtest/gtest.h>

#include "engine/Time.h"
#include "startup/basics/TimeManager.h"

using TimeManager::TimerSpawnHelp;

namespace {

struct Timers : testing::Test {
    TimerSpawnHelp set;
    std::string fired;
    TimerSpawnHelp::Sender Say(std::string what) {
        return [this, what](int) { fired += what; };
    }
    std::string After(float seconds) {
        fired.clear();
        engine::Time::Advance(seconds);
        set.Update();
        return fired;
    }
};

}  // namespace

TEST_F(Timers, FireOnceAFrameAtMost) {
    set.AddTimer(1, 1, Say("a"));
    set.AddTimer(0, 2, Say("."));
    EXPECT_EQ(After(0.5f), ".");
    EXPECT_EQ(After(0.5f), "a.");
    EXPECT_EQ(After(5), "a.");
    EXPECT_EQ(After(0.5f), ".");
}

TEST_F(Timers, ANewTimerReplacesTheOneWithItsNumber) {
    set.AddTimer(1, 1, Say("old"));
    After(0.75f);
    set.AddTimer(1, 1, Say("new"));
    EXPECT_EQ(After(0.5f), "");
    EXPECT_EQ(After(0.5f), "new");
}

TEST_F(Timers, RemovalsAndClearingNeverTakeANewTimer) {
    set.AddTimer(0, 1, Say("old"));
    After(1);
    set.RemoveTimer(1);
    set.Clear();
    set.AddTimer(0, 2, Say("new"));
    EXPECT_EQ(After(1), "new");

    set.AddTimer(0, 3, Say("added"));
    set.RemoveTimer(3);
    set.RemoveTimer(2);
    set.RemoveTimer(2);
    EXPECT_EQ(After(1), "added");
}

TEST_F(Timers, SurviveWhatTheirCallbacksDo) {
    set.AddTimer(0, 1, [](int) { throw std::runtime_error("broken"); });
    set.AddTimer(0, 2, Say("b"));
    EXPECT_EQ(After(1), "b");
    set.AddTimer(0, 3, [this](int) {
        set.Clear();
        set.AddTimer(0, 5, Say("next"));
    });
    set.AddTimer(0, 4, Say("d"));
    EXPECT_EQ(After(1), "b");
    EXPECT_EQ(After(1), "next");

    auto own = std::make_unique<TimerSpawnHelp>();
    own->AddTimer(0, 1, [&](int) { own.reset(); });
    own->AddTimer(0, 2, Say("gone"));
    fired.clear();
    own->Update();
    EXPECT_EQ(fired, "");
}

TEST_F(Timers, GameTimeFollowsTheScaleAndDropsWhatFails) {
    set.AddTimer(1, 1, Say("a"));
    set.AddTimer(0, 2, [this](int) {
        fired += "!";
        throw std::runtime_error("broken");
    });
    engine::Time::SetScale(2);
    for (int i = 0; i < 2; ++i) {
        engine::Time::Advance(0.25f);
        set.TimeUpdate();
    }
    engine::Time::SetScale(1);
    EXPECT_EQ(fired, "!a");
}

TEST(TimeHelper, NamesMomentsOnBothClocks) {
    EXPECT_EQ(TimeHelper::GreenwishTime(0, true), DateTime(1970, 1, 1));
    EXPECT_EQ(TimeHelper::GreenwishTime(0, false), DateTime(1970, 1, 1, 8));
    const DateTime leap = DateTime(2024, 2, 28, 23, 59, 58) + TimeSpan::FromSeconds(3);
    EXPECT_EQ(leap.Day(), 29);
    EXPECT_EQ(leap.Second(), 1);
    EXPECT_EQ(leap.AddDays(-60).Month(), 12);
    EXPECT_EQ(DateTime::DaysInMonth(2024, 2), 29);
    EXPECT_NEAR(RefreshTimeHelper(TimeHelper::Now()).Update().TotalHours(), -8, 0.01);
}

TEST(Expire, IsOverUntilItIsStarted) {
    TimeManager::Expire watch;
    EXPECT_TRUE(watch);
    watch.Start(60);
    EXPECT_FALSE(watch);
    EXPECT_LT(watch.Over(), -50 * TimeSpan::TicksPerSecond);
}
